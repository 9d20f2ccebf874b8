// @vitest-environment node
import { expect, test } from 'vitest'
import { Content, contentRoots } from '../../../src/api/content.ts'
import type { Path } from '../../../src/api/path.ts'
import type { PageVO } from '../../../src/api/types.ts'
import { testPhone } from '../../testPhone.ts'

const phone = testPhone()
/**
 * `current` is the page number and `size` the page length; both go as strings, as in a query. The
 * checks below read `total`, which counts beyond this one page of ten.
 */
const first = { current: '1', size: '10' }

test.each([
  ['library', 'documents'],
  ['legalTemplates', 'documents'],
  ['financeTemplates', 'documents'],
  ['articles', 'articles'],
  ['legalKnowledge', 'articles'],
  ['lawyersCases', 'articles'],
  ['financeEncyclopedia', 'articles'],
  ['softwareTools', 'articles'],
] as const)('%s: each category holds some of the %s', async (root, list) => {
  const path = Content[list] as Path<PageVO<unknown>>
  // The children of the root, whose ids are then used one by one as `classifyId`.
  const { data: categories } = await phone.get(Content.categories, { parentId: contentRoots[root] })
  const all = (await phone.get(path, { ...first, classifyId: contentRoots[root] })).data.total
  const parts = await Promise.all(categories.map(({ id }) => phone.get(path, { ...first, classifyId: id })))
  expect(categories.length).toBeGreaterThan(1)
  expect(parts.map(({ data }) => data.total)).not.toContain(0)
  // The parts must add up exactly. A record filed under the root alone would raise `all` without
  // adding to a part, and a record that two children match would be counted twice.
  expect(parts.reduce((sum, { data }) => sum + data.total, 0)).toBe(all)
})

test('an article is kept and commented on; a template is read at the address of articles, too', async () => {
  await phone.signIn()
  const [article] = (await phone.get(Content.articles, { ...first, classifyId: contentRoots.legalCases })).data.records
  const [template] = (await phone.get(Content.documents, { ...first, classifyId: contentRoots.legalTemplates })).data
    .records
  // An article goes by its `id`, a template by its `contentId`. The article path accepts both and
  // returns the one it was asked with as `id`, so collecting and commenting work alike for either.
  for (const id of [article!.id, template!.contentId]) {
    await phone.post(Content.collect, { collectType: 1, parentId: id })
    expect((await phone.get(Content.article, { id })).data.collected).toBe(true)
    await phone.post(Content.addComment, { commentType: 1, parentId: id, commentText: '有用' })
    const { data } = await phone.get(Content.comments, { ...first, parentId: id, commentType: '1' })
    // The new comment is expected at the head of the list, before any seeded ones.
    expect(data.records[0]).toMatchObject({ commentText: '有用', commentUserName: '罗建国', byReplyUserId: -1 })
  }
})
