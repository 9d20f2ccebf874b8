import { Content } from './content.ts'
import { path } from './path.ts'

export const InformationCentre = {
  getList: Content.articles,
  lazyList: Content.categories,

  // Provided by the service but not used by the app
  getDetail: Content.article,
  addCollect: Content.collect,
  commentList: path('/api/cms/comment/manager/page/2level'),
  addComment: Content.addComment,
}
