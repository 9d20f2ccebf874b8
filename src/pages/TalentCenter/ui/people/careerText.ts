import type { ShowUserVO } from '@/api/workplaceShow'
import { thisYear } from '@/utils/chinaTime'
import { replaceStr } from '@/utils/tool'

/** "塔吊司机-18年经验-贵州省贵阳市" */
export function careerText({ workJob, startWorkTime, regionValue }: Partial<ShowUserVO> = {}) {
  const years = startWorkTime ? thisYear() - Number(startWorkTime) : 0
  return [workJob, `${years}年经验`, replaceStr(regionValue, '')].filter(Boolean).join('-')
}
