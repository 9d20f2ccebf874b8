import type { Stage } from '@/api/types'

const marks: Record<string, Stage['mark']> = { 候选人: 'good', 不合适: 'bad' }

/** What a company made of a CV. The service has further words for it. */
export const applicationStage = (name?: string): Stage | undefined =>
  name ? { name, mark: marks[name] ?? '' } : undefined
