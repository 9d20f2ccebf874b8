import type { PageIn } from '@/platform/pages'

const folder = 'pages/exam/mine/relationshipRecord'
const page = (name: string, icon: string, page: PageIn<typeof folder>) => ({
  name,
  icon: `/static/exam/test/${icon}.png`,
  page: `${folder}/${page}` as const,
})
export const recordPages = [
  page('答题记录', 'topic_record', 'answerRecord/index'),
  page('我的收藏', 'test_collect', 'collect/index'),
  page('我的错题', 'test_error', 'errorRecord/index'),
  page('我的笔记', 'test_note', 'note/index'),
  page('模考记录', 'test_record', 'moldRecord/index'),
]
