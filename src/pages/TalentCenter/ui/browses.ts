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
import noticeCard from './noticeCard.vue'
import postCard from './postCard.vue'
import talentCard from './talentCard.vue'
import { workerTypes } from './workerTypes'

/** The chosen values of a tree from the top down, null where none is; of labels a list for each group. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- a page gets back what it put in
type Chosen = any[]

/** A menu, and the field of the query that takes what is chosen in it. */
export interface Filter {
  menu: () => FilterMenu
  field: string
  value: (chosen: Chosen) => unknown
}
const whole = (chosen: Chosen) => chosen.filter((value) => value !== null)

type Tree = Parameters<typeof useFilterMenus>[0][string]
const by = (name: string, tree: Tree, field: string, value: Filter['value'] = deepest): Filter => ({
  menu: () => useFilterMenus({ [name]: tree })[0]!,
  field,
  value,
})
const byCity: Filter = {
  menu: () => useFilterMenus({ 筛选: { 地区: servedCities } })[0]!,
  field: 'cityAreaCode',
  value: ([cities]) => cities?.[0] ?? '',
}

/** One of the lists in which people and work find each other. */
export interface Browse {
  title: string
  add: { label: string; act: () => unknown }
  ask: (query: object) => Promise<PageAnswer<unknown>>
  card: Component
  empty: string
  filters: Filter[]
  /** What the search box asks for, and the menus below it. */
  placeholder: string
  searchFilters: Filter[]
}

export const posts: Browse = {
  title: '找工作',
  add: { label: '发布职位', act: requireCompany(() => open('pages/TalentCenter/postManagement/postRelease')) },
  ask: (query) => $http.get(TalentCenter.postList, query),
  card: postCard,
  empty: '没有找到这样的职位',
  filters: [by('岗位', 'jobs_class', 'workType'), byCity],
  placeholder: '搜索职位',
  searchFilters: [by('岗位', 'jobs_class', 'workType'), byCity],
}

export const talents: Browse = {
  title: '找人才',
  add: { label: '我的简历', act: () => open('pages/TalentCenter/user/agResume') },
  ask: (query) => {
    const named = Object.entries(query).filter(([, value]) => value !== '')
    return $http.get(UserCenter.resume02List, Object.fromEntries(named))
  },
  card: talentCard,
  empty: '没有找到这样的人才',
  filters: [by('岗位', 'jobs_class', 'expectPost'), by('持有证书', 'talent_cert', 'certType', whole), byCity],
  placeholder: '搜索人才',
  searchFilters: [by('岗位', 'jobs_class', 'expectPost'), by('持有证书', 'talent_cert', 'certType'), byCity],
}

export const notices: Browse = {
  title: '建筑招工',
  add: { label: '发布招工', act: () => open('pages/TalentCenter/recruitManagement/recruitRelease') },
  ask: (query) => $http.get(TalentCenter.getRecruitInfo, query),
  card: noticeCard,
  empty: '没有找到这样的招工信息',
  filters: [by('地区', servedRegions, 'cityAreaCode', whole), by('工种', workerTypes, 'workType', whole)],
  placeholder: '搜索招工',
  searchFilters: [by('工种', workerTypes, 'workType', whole), byCity],
}

/** In the order of the search page's types. */
export const browses = [posts, talents, notices]
