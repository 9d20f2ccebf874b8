import type { OrderItemVO } from '@/api/mall'
import type { AgreementStageVO } from '@/api/projectNeeds'
import { storage } from '@/platform/storage'
import { store } from './store'

/** A goods card that the chat page offers to send; `url` is the page that it opens. */
export interface GoodsCard {
  title: string
  description: string
  imageUrl: string
  price: string | number
  url: string
}

const initialState = () => ({
  /** Toggled to make the pages with the talent file reload it. */
  archivesIsAgain: false,
  /** The phases of the agreement being edited, and which agreement that is; stored, to survive a browser reload. */
  projectPhase: storage.get<AgreementStageVO[]>('projectPhase') || [],
  phasesOf: storage.get('phasesOf'),
  /** Goods for the checkout page; stored, to survive a browser reload. */
  goodsList: storage.get<OrderItemVO[]>('goodsList') || [],
  TIMCard: undefined as GoodsCard | undefined,
  /** What a visitor wanted to ask a lawyer. Registering closes the form. */
  legalQuestion: undefined as object | undefined,
  /** Incremented to switch the talent centre to its home tab. */
  jump: 0,
})

/** Data that pages pass to each other. */
export const useHandOver = store(() => ({
  ...initialState(),
  setArchivesIsAgain(flag: boolean) {
    this.archivesIsAgain = flag
  },
  setProjectPhase(phases: AgreementStageVO[]) {
    this.projectPhase = phases
    storage.set('projectPhase', phases)
  },
  /** Discards the phases if they belong to another agreement. */
  editPhasesOf(agreement: string) {
    if (this.phasesOf !== agreement) this.setProjectPhase([])
    this.phasesOf = agreement
    storage.set('phasesOf', agreement)
  },
  SET_LIST(goods: OrderItemVO[]) {
    this.goodsList = goods
    storage.set('goodsList', goods)
    storage.remove('checkout')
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
  'projectPhase',
  'phasesOf',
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
