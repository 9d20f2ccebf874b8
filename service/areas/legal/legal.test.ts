// @vitest-environment node
import { expect, test } from 'vitest'
import { Consulting } from '../../../src/api/consulting.ts'
import { LegalCenter } from '../../../src/api/legalCenter.ts'
import { seedId } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'

/**
 * One client is shared by both tests, and each signIn changes who acts, so the order of the calls
 * matters.
 */
const phone = testPhone()
const first = { current: '1', size: '10' }
/**
 * Signs in as the lawyer whose name and derived id are expected below.
 */
const lawyer = '13800138005'

test('a question is added to by its author alone; answers stand under who gave them', async () => {
  await phone.signIn()
  // The default {} lets the destructuring go through on an empty list; the expectations then fail
  // instead.
  const [{ id: classifyId, name: classifyName } = {}] = (await phone.get(LegalCenter.type_list)).data
  await phone.post(LegalCenter.consult_save, { title: '质保金能要回来吗？', classifyId, classifyName, covers: '' })
  // New questions are put in front, so the first record is the one just saved.
  const [{ id = '' } = {}] = (await phone.get(LegalCenter.consult_list_mine, first)).data.records
  // No category is sent, because a follow-up takes over that of its parent.
  await phone.post(LegalCenter.consult_save, { title: '已经过了两年。', parentId: id })

  await phone.signIn(lawyer)
  // The lawyer may answer but is not the author, so adding to the question is refused.
  expect(await phone.post(LegalCenter.consult_save, { title: '补充', parentId: id })).toMatchObject({ code: 400 })
  await phone.post(LegalCenter.comment_add, { consultId: id, commentText: '可以。' })
  const [answer] = (await phone.get(LegalCenter.consult_detail, { id })).data.commentsAnswer!
  await phone.signIn()
  const reply = { byReplyCommentId: answer!.id, byReplyUserName: answer!.username }
  await phone.post(LegalCenter.comment_add, { consultId: id, commentText: '谢谢！', ...reply })

  const { data } = await phone.get(LegalCenter.consult_detail, { id })
  // commentNum counts the answer and the reply to it. `comments` is empty because the reply stands
  // below the lawyer's answer instead of becoming a first comment of its own.
  expect(data).toMatchObject({ children: [{ title: '已经过了两年。' }], commentNum: 2, comments: [] })
  expect(data.commentsAnswer).toMatchObject([{ lawyered: true, children: [{ byReplyUsername: '黄文涛' }] }])
})

test('a room is for its two sides, counts what one has not read, and ends for both', async () => {
  await phone.signIn()
  // The room is opened with the lawyer's userId, which is derived from the name, not with the id
  // of the lawyer's row.
  const { data: room } = await phone.post(Consulting.newRoom, { lawyerId: seedId('黄文涛') })
  await phone.post(Consulting.send, { roomId: room.id, content: '在吗？', contentType: 1 })
  await phone.signIn(lawyer)
  const [shown] = (await phone.get(Consulting.rooms, { ...first, roomStatus: '1' })).data.records
  // Seen from the lawyer's side, the room carries the name of the other person.
  expect(shown).toMatchObject({ id: room.id, title: '罗建国', lawyered: true, lastMag: '在吗？' })
  // Fetching the messages is what marks them as read, so this must come before the count is
  // checked.
  await phone.get(Consulting.messages, { ...first, roomId: room.id })
  expect((await phone.get(Consulting.rooms, first)).data.records[0]).toMatchObject({ noReadNum: 0 })
  // A third user, on neither side of the room, gets null instead of messages.
  await phone.signIn('13800138003')
  expect((await phone.get(Consulting.messages, { ...first, roomId: room.id })).data).toBeNull()
  await phone.signIn()
  // Uses a seeded room that has already ended; sending to it is refused.
  expect(await phone.post(Consulting.send, { roomId: seedId('ended room'), content: '还有' })).toMatchObject({
    code: 400,
  })
})
