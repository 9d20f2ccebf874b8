import { reactive } from 'vue'
import type { ApiResult } from '@/api/types'
import { filterNodes, type FilterMenu } from '@/components/filterMenus'
import { regions } from '@/composables/regions'
import { isOK } from '@/utils/request'

type Ask = () => Promise<ApiResult<Parameters<typeof filterNodes>[0]> | undefined>

/** Filter menus by name, each a tree after "全部". All are filled together; until then every `fill` asks again. */
export function useMenus(trees: Record<string, Ask>) {
  const entries = (tree?: Parameters<typeof filterNodes>[0]) => filterNodes(tree, { all: '全部' })
  const menus = reactive(
    Object.keys(trees).map((name): FilterMenu => ({ name, type: 'hierarchy', submenu: entries() })),
  )
  let filled = false

  async function fill() {
    if (filled) return
    const answers = await Promise.all(Object.values(trees).map((ask) => ask().catch(() => undefined)))
    if (!answers.every((answer) => isOK(answer))) return
    answers.forEach((answer, i) => (menus[i]!.submenu = entries(answer!.data)))
    filled = true
  }
  return { menus, fill }
}

/** The cities that the app serves, without their districts. */
export async function servedCities() {
  const answer = await regions()
  return isOK(answer) ? { ...answer, data: answer.data.map((city) => ({ ...city, children: [] })) } : answer
}
