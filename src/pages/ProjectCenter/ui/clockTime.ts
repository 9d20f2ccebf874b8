import { formatDate } from '@/utils/tool'

/** A time of the older project services, which part day and hour by "T" or a blank. */
export const clockTime = (time?: string | null, pattern?: string) => formatDate(time?.replace('T', ' '), pattern)
