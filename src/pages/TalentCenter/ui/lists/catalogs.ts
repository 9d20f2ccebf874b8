import type { Component } from 'vue'
import { TalentCenter } from '@/api/talentCenter'
import { UserCenter } from '@/api/userCenter'
import { deepest, type FilterMenu } from '@/components/filters/filterMenus'
import { useFilterMenus } from '@/components/filters/useFilterMenus'
import { servedCities, servedRegions } from '@/composables/choices/regions'
import type { PageAnswer } from '@/composables/lists/usePagedList'
import { requireCompany } from '@/composables/signIn/requireCompany'
import { open } from '@/platform/pages'
import { $http } from '@/utils/request'
import noticeCard from '../cards/noticeCard.vue'
import postCard from '../cards/postCard.vue'
import talentCard from '../cards/talentCard.vue'
import { workTypes } from '../posts/workTypes'

/** The chosen value on each level of a menu's tree, or null. Menus of labels have a list for each group. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each menu has its own values
type Chosen = any[]

export interface Filter {
  menu: () => FilterMenu
  /** The query parameter for the choice. */
  field: string
  value: (chosen: Chosen) => unknown
}
const withoutNull = (chosen: Chosen) => chosen.filter((value) => value !== null)

type Tree = Parameters<typeof useFilterMenus>[0][string]
const treeFilter = (name: string, tree: Tree, field: string, value: Filter['value'] = deepest): Filter => ({
  menu: () => useFilterMenus({ [name]: tree })[0]!,
  field,
  value,
})
const cityFilter: Filter = {
  menu: () => useFilterMenus({ 筛选: { 地区: servedCities } })[0]!,
  field: 'cityAreaCode',
  value: ([cities]) => cities?.[0] ?? '',
}

/** A list to search for work or workers. */
export interface Catalog {
  title: string
  addButton: { label: string; act: () => unknown }
  load: (query: object) => Promise<PageAnswer<unknown>>
  card: Component
  empty: string
  filters: Filter[]
  /** Of the search box. */
  placeholder: string
  searchFilters: Filter[]
}

export const posts: Catalog = {
  title: '找工作',
  addButton: { label: '发布职位', act: requireCompany(() => open('pages/TalentCenter/postManagement/postRelease')) },
  load: (query) => $http.get(TalentCenter.postList, query),
  card: postCard,
  empty: '没有找到这样的职位',
  filters: [treeFilter('岗位', 'jobs_class', 'workType'), cityFilter],
  placeholder: '搜索职位',
  searchFilters: [treeFilter('岗位', 'jobs_class', 'workType'), cityFilter],
}

export const talents: Catalog = {
  title: '找人才',
  addButton: { label: '我的简历', act: () => open('pages/TalentCenter/user/agResume') },
  load: (query) => {
    const filled = Object.entries(query).filter(([, value]) => value !== '')
    return $http.get(UserCenter.resume02List, Object.fromEntries(filled))
  },
  card: talentCard,
  empty: '没有找到这样的人才',
  filters: [
    treeFilter('岗位', 'jobs_class', 'expectPost'),
    treeFilter('持有证书', 'talent_cert', 'certType', withoutNull),
    cityFilter,
  ],
  placeholder: '搜索人才',
  searchFilters: [
    treeFilter('岗位', 'jobs_class', 'expectPost'),
    treeFilter('持有证书', 'talent_cert', 'certType'),
    cityFilter,
  ],
}

export const notices: Catalog = {
  title: '建筑招工',
  addButton: { label: '发布招工', act: () => open('pages/TalentCenter/recruitManagement/recruitRelease') },
  load: (query) => $http.get(TalentCenter.getRecruitInfo, query),
  card: noticeCard,
  empty: '没有找到这样的招工信息',
  filters: [
    treeFilter('地区', servedRegions, 'cityAreaCode', withoutNull),
    treeFilter('工种', workTypes, 'workType', withoutNull),
  ],
  placeholder: '搜索招工',
  searchFilters: [treeFilter('工种', workTypes, 'workType', withoutNull), cityFilter],
}

/** The search page's `type` is an index of this list. */
export const catalogs = [posts, talents, notices]
