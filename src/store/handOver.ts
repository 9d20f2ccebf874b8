import type { OrderItemVO } from '@/api/mall'
import type { AgreementStageVO } from '@/api/projectNeeds'
import { storage } from '@/platform/storage'
import { store } from './store'

/** A picked or edited value on its way to field `key` of the form below; `key1` names a second field. */
export interface FieldValue {
  key?: string
  value?: unknown
  key1?: string
  value1?: unknown
}

/** The goods card that a chat's input offers to send; `url` is the page that it opens. */
export interface GoodsCard {
  title: string
  description: string
  imageUrl: string
  price: string | number
  url: string
}

const nothing = () => ({
  newArchives: {} as FieldValue,
  titleLevel: {} as FieldValue,
  /** Every change asks the talent-file pages to load again. */
  archivesIsAgain: false,
  serviceDescription: '',
  radioSelectAll: false,
  /** The phases of the agreement that is being written, and which one that is. */
  projectPhase: [] as AgreementStageVO[],
  phasesOf: '',
  /** Goods on their way to checkout, which a reload of the browser finds again. */
  goodsList: storage.get<OrderItemVO[]>('goodsList') || [],
  /** Time of the last change to an order; order lists load again when it changes. */
  orderRefresh: 0,
  TIMCard: undefined as GoodsCard | undefined,
  /** Counts the requests to show the talent centre's home tab. */
  jump: 0,
})

/** What pages leave for each other. */
export const useHandOver = store(() => ({
  ...nothing(),
  // A new record each time: a value equal to the last one is a change too.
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
  /** Phases that were written for another agreement are none of this one. */
  writePhasesOf(agreement: string) {
    if (this.phasesOf !== agreement) this.projectPhase = []
    this.phasesOf = agreement
  },
  SET_LIST(goods: OrderItemVO[]) {
    this.goodsList = goods
    storage.set('goodsList', goods)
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

/** Keys of what is a person's own: records that cross to the next page through storage, and what waits to be sent. */
const stored = [
  'item_data',
  'goodsList',
  'newArchives',
  'orderMap',
  'reportInfo',
  'doTestNum',
  'unsentAnswers',
  'remarks',
  'chatDrafts',
  'chatOutbox',
]

/** Nothing that is on its way comes to another person, or stays when its own signs out. */
export function forgetHandOvers() {
  stored.forEach(storage.remove)
  Object.assign(useHandOver(), nothing())
}
