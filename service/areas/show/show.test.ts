// @vitest-environment node
import { expect, test } from 'vitest'
import { $api } from '../../../src/api/global.ts'
import { withQuery } from '../../../src/api/path.ts'
import { WorkplaceShow } from '../../../src/api/workplaceShow.ts'
import { seedId } from '../../kit.ts'
import { testPhone } from '../../testPhone.ts'

const phone = testPhone()
const [admin, other] = ['13800138000', '13800138003']
const first = { current: '1', size: '100' }
const postText = { title: '收工', url: '', video: '' }

test('a post is liked, answered and counted; its author’s figures follow', async () => {
  await phone.signIn(admin)
  await phone.post(WorkplaceShow.contentSave, postText)
  const [{ id = '', userId = '' } = {}] = (await phone.get(WorkplaceShow.contentListNew, first)).data.records
  await phone.signIn(other)
  const before = (await phone.get($api.getPersonInfo, { userId })).data
  await phone.post(WorkplaceShow.likeSave, { parentId: id })
  await phone.post(WorkplaceShow.followSave, { followUserId: userId })
  const hello = { parentId: id, replyCommentId: '', replyUserId: '', commentText: '辛苦了' }
  await phone.post(WorkplaceShow.commentSave, hello)
  const [comment] = (await phone.get(WorkplaceShow.commentList, { ...first, parentId: id })).data.records
  const reply = { ...hello, replyCommentId: comment!.id, replyUserId: comment!.userId, commentText: '不辛苦' }
  await phone.post(WorkplaceShow.commentSave, reply)

  const { data: post } = await phone.get(WorkplaceShow.contentDetail, { id })
  expect(post).toMatchObject({ liked: true, likeNum: 1, commentNum: 2, followed: !before.followed })
  const { data } = await phone.get(WorkplaceShow.commentList, { ...first, parentId: id })
  expect(data.records).toMatchObject([{ commentText: '辛苦了', children: [{ replyUserName: '吴小梅' }] }])
  expect((await phone.get($api.getPersonInfo, { userId })).data.followNum).toBe(before.followNum! + 1)
  expect(await phone.post(WorkplaceShow.contentUpdate, { ...postText, id })).toMatchObject({ code: 400 })
})

test('a private circle is for those whom its administrator let in', async () => {
  await phone.signIn(admin)
  await phone.post(WorkplaceShow.createCircle, { name: '夜班', examined: 2 })
  const [circle] = (await phone.get(WorkplaceShow.myCreateCircle, first)).data.records
  const circleId = circle!.id
  await phone.post(WorkplaceShow.brushCircleContent, { ...postText, circleId })

  await phone.signIn(other)
  await phone.post(WorkplaceShow.addCircle, { circleId })
  expect(await phone.get(WorkplaceShow.getCircleArticleInfo, { ...first, circleId })).toMatchObject({ code: 400 })
  expect((await phone.get(WorkplaceShow.getCircleInfoDetail, { circleId })).data).toMatchObject({ type: 0 })

  await phone.signIn(admin)
  const [application] = (await phone.get(WorkplaceShow.getCircleApply, first)).data.records
  expect(application).toMatchObject({ username: '吴小梅', circleName: '夜班' })
  await phone.post(WorkplaceShow.agreeJoinCircle, { id: application!.id })

  await phone.signIn(other)
  const [shown] = (await phone.get(WorkplaceShow.getCircleArticleInfo, { ...first, circleId })).data.records
  const removal = new URLSearchParams({ ids: shown!.id })
  expect(await phone.post(WorkplaceShow.delCircleInfo, removal)).toMatchObject({ code: 400 })
  expect(await phone.post(withQuery(WorkplaceShow.delCircle, { ids: circleId }))).toMatchObject({ code: 400 })

  await phone.signIn(admin)
  await phone.post(WorkplaceShow.outCircle, { circleId, userId: seedId('吴小梅') })
  expect((await phone.get(WorkplaceShow.getCircleInfoDetail, { circleId })).data).toMatchObject({ memberSize: 1 })
  await phone.post(withQuery(WorkplaceShow.delCircle, { ids: circleId }))
  expect((await phone.get(WorkplaceShow.getCircleInfoDetail, { circleId })).data).toBeNull()
})
