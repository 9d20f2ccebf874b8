import { reactive } from 'vue'
import { dictionary } from '@/composables/choices/dictionaries'
import { isOK } from '@/utils/request'
import { filterNodes, type FilterMenu, type FilterNode, type FilterReport } from './filterMenus'

const entries = (names: Record<string, string>): FilterNode[] =>
  Object.entries(names).map(([name, value]) => ({ name, value }))

/** The filters of all lists of demands. */
export const projectFilterData = reactive<FilterMenu[]>([
  {
    name: '项目类型',
    type: 'hierarchy',
    submenu: entries({
      咨询代办: '1-1',
      招聘代理: '2-1',
      资料代理: '3-1',
      造价咨询: '4-1',
      工程设计: '5-1',
      工程财务: '6-1',
      工程现场服务: '7',
      工程培训: '8',
    }),
  },
  { name: '招标状态', type: 'hierarchy', submenu: entries({ 招标中: '3', 进行中: '4', 已完成: '5' }) },
  { name: '时间筛选', type: 'hierarchy', submenu: entries({ 最新发布: '1', 即将到期: '2' }) },
])

/** Loads the project types of the first menu. Returns undefined when that failed. */
export async function projectFilters(): Promise<FilterMenu[] | undefined> {
  const types = await dictionary('eng_clazz').catch(() => undefined)
  if (!isOK(types)) return
  projectFilterData[0]!.submenu = filterNodes(types.data)
  return projectFilterData
}

/** Converts the choices to parameters of the request. */
export const demandQuery = ([type, status, order]: FilterReport['value']) => ({
  categoryId: type?.[1] ?? type?.[0],
  status: status?.[0],
  dateOrder: order?.[0],
})
