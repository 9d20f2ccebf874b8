import { expect, test } from 'vitest'
import type { ConversationType } from '@/platform/messaging'
import { cardOf } from './cards'

const card = (data: string, extension: unknown = '', description = '', type: ConversationType = 'C2C') =>
  cardOf({ data, description, extension: typeof extension === 'string' ? extension : JSON.stringify(extension) }, type)
const call = (actionType: number, inner: object, more = {}) =>
  card(JSON.stringify({ businessID: 1, actionType, data: JSON.stringify(inner), ...more }))
const goods = 'pages/mall/home/GoodsDetails/GoodsDetails?id=1'
const bubble = (text: string) => ({ kind: 'bubble', text })

test.each([
  [
    'a line of customer service',
    card('send_system_info', { txt: '会话已超时  结束会话' }, '', 'GROUP'),
    { kind: 'line', text: '会话已超时  结束会话' },
  ],
  [
    'one without a text',
    card('send_system_info', { isServer: false }, 'endservice', 'GROUP'),
    { kind: 'line', text: '' },
  ],
  [
    'who sent such a line to another person',
    card('send_system_info', { txt: '平台提示：您可以放心转账' }),
    bubble('平台提示：您可以放心转账'),
  ],
  [
    'goods',
    card('my_order', { title: '全站仪', url: `/${goods}` }, '含三脚架'),
    { title: '全站仪', description: '含三脚架', price: '0', url: goods },
  ],
  ['an order without a link', card('order', { price: 12.5, url: goods }), { price: '12.5', url: '' }],
  [
    'a consultation',
    card('consultion', { title: '问', item: [{ key: '工期' }, null] }),
    { title: '问', items: ['工期'] },
  ],
  ['a consultation without lines', card('consultion', { item: 'x' }), { items: [] }],
  [
    'an evaluation',
    card('evaluation', { score: 3, comment: '快' }, '评价'),
    { title: '评价', score: 3, comment: '快' },
  ],
  ['an evaluation beyond all stars', card('evaluation', { score: 1e9 }), { score: 5 }],
  ['a new group', card('group_create', '群聊已创建'), bubble('群聊已创建')],
  ['the end of a call', call(1, { call_end: 0 }), bubble('通话时长：00:00:00')],
  ['the end of a group call', call(1, { call_end: 0 }, { groupID: 'g' }), bubble('结束群聊')],
  ['a call', call(1, {}), bubble('发起通话')],
  ['a call that became a video call', call(3, { data: { cmd: 'switchToVideo' } }), bubble('切换视频通话')],
  ['an unanswered call', call(5, {}), bubble('无应答')],
  ['an unknown step', call(9, {}), bubble('')],
  ['other data', card('{"version":2}'), bubble('[自定义消息]')],
])('shows %s', (_, shown, expected) => expect(shown).toMatchObject(expected))

test.each([
  ['an unknown kind', card('hello')],
  ['the name of a method', card('constructor', {})],
  ['a card that is no JSON', card('my_order', 'oops')],
  ['a call that is no JSON inside', card('{"businessID":1,"actionType":2,"data":"oops"}')],
])('shows nothing for %s', (_, shown) => expect(shown).toBeUndefined())

test.each([
  ['with allowed parameters only', `#/${goods}&goodsNature=1&token=x`, `${goods}&goodsNature=1`],
  ['a public page without parameters', 'pages/exam/library/index?data={}', 'pages/exam/library/index?'],
  ['an app update', 'pages/index/app-update?updata_info={"now_url":"http://a.cn/x.apk","force":1}', ''],
  ['a payment', 'pages/mall/my/order/CashierDesk/CashierDesk?data={}', ''],
  ['the name of a method', 'constructor?id=1', ''],
])('a card opens %s: %s', (_, url, opened) => expect(card('my_order', { url })).toMatchObject({ url: opened }))
