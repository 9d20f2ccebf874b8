import { alert } from '@/platform/dialogs'

/** Nobody knows whether money went: nobody is invited to pay twice. `look` says where to find out. */
export const tellOpen = (look: string) => alert({ title: '付款结果还没有确认', text: `请先${look}，不要马上再付一次` })
