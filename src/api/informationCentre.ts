import { Content } from './content.ts'
import { path } from './path.ts'

export const InformationCentre = {
  getList: Content.articles,
  lazyList: Content.categories,
  getDetail: Content.article,
  addCollect: Content.collect,

  // Offered by the service, and not in use
  commentList: path('/api/cms/comment/manager/page/2level'),
  addComment: Content.addComment,
}
