/** What the question bank keeps of the user's practice. */
const page = (name: string, icon: string, folder: string) => ({
  name,
  icon: `/static/exam/test/${icon}.png`,
  page: `pages/exam/mine/relationshipRecord/${folder}/index`,
})
export const recordPages = [
  page('答题记录', 'topic_record', 'answerRecord'),
  page('我的收藏', 'test_collect', 'collect'),
  page('我的错题', 'test_error', 'errorRecord'),
  page('我的笔记', 'test_note', 'note'),
  page('模考记录', 'test_record', 'moldRecord'),
]
