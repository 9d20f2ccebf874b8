import type { Stage } from '@/api/types'

const marks: Record<string, Stage['mark']> = { 候选人: 'good', 不合适: 'bad' }

/** The company's decision on a CV. Other names from the service have no colour. */
export const applicationStage = (name?: string): Stage | undefined =>
  name ? { name, mark: marks[name] ?? '' } : undefined
