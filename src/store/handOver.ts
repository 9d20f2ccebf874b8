import type { OrderItemVO } from '@/api/mall'
import type { AgreementStageVO } from '@/api/projectNeeds'
import { storage } from '@/platform/storage'
import { store } from './store'

/** A picked or edited value for field `key` of the form below; `key1` is an optional second field. */
export interface FieldValue {
  key?: string
  value?: unknown
  key1?: string
  value1?: unknown
}

/** A goods card that the chat page offers to send; `url` is the page that it opens. */
export interface GoodsCard {
  title: string
  description: string
  imageUrl: string
  price: string | number
  url: string
}

const initialState = () => ({
  newArchives: {} as FieldValue,
  titleLevel: {} as FieldValue,
  /** Toggled to make the pages with the talent file reload it. */
  archivesIsAgain: false,
  serviceDescription: '',
  radioSelectAll: false,
  /** The phases of the agreement being edited, and which agreement that is. */
  projectPhase: [] as AgreementStageVO[],
  phasesOf: '',
  /** Goods for the checkout page; stored, to survive a browser reload. */
  goodsList: storage.get<OrderItemVO[]>('goodsList') || [],
  /** When an order last changed; order lists reload on changes. */
  orderRefresh: 0,
  TIMCard: undefined as GoodsCard | undefined,
  /** Incremented to switch the talent centre to its home tab. */
  jump: 0,
})

/** Data that pages pass to each other. */
export const useHandOver = store(() => ({
  ...initialState(),
  // A copy, so that watchers also run when the same value is set again.
  setNewArchives(field: FieldValue) {
    this.newArchives = { ...field }
  },
  setTitleLevel(field: FieldValue) {
    this.titleLevel = { ...field }
  },
  setArchivesIsAgain(flag: boolean) {
    this.archivesIsAgain = flag
  },
  setServiceDescription(text: string) {
    this.serviceDescription = text
  },
  setRadioSelectAll(flag: boolean) {
    this.radioSelectAll = flag
  },
  setProjectPhase(phases: AgreementStageVO[]) {
    this.projectPhase = phases
  },
  /** Discards the phases if they belong to another agreement. */
  editPhasesOf(agreement: string) {
    if (this.phasesOf !== agreement) this.projectPhase = []
    this.phasesOf = agreement
  },
  SET_LIST(goods: OrderItemVO[]) {
    this.goodsList = goods
    storage.set('goodsList', goods)
    storage.remove('checkout')
  },
  SET_ORDER_REFRESH(time: number) {
    this.orderRefresh = time
  },
  SET_CARD(card: GoodsCard) {
    this.TIMCard = card
  },
  SET_JUMP() {
    this.jump++
  },
}))

/** Storage keys with personal data: records for the next page, drafts and unsent data. */
const personalKeys = [
  'item_data',
  'goodsList',
  'checkout',
  'newArchives',
  'orderMap',
  'reportInfo',
  'doTestNum',
  'unsentAnswers',
  'unanswered',
  'remarks',
  'chatDrafts',
  'chatOutbox',
]

/** Called when another user signs in, or the user signs out. */
export function forgetHandOvers() {
  personalKeys.forEach(storage.remove)
  Object.assign(useHandOver(), initialState())
}
