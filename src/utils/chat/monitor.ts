import { $base } from '@/config/base'

const { url, project, mark } = $base.monitor
const send = (event: object) => url && navigator.sendBeacon(url, JSON.stringify({ id: project, ...event }))

let application = ''
/** Names the messaging application that later reports are about. */
export const reportAbout = (id: number) => void (application = String(id))

/** Counts an event. */
export const report = (name: string, ext1: string) => send({ name, ext1, ext2: mark, ext3: application })

/** How long the service takes to answer, by path. */
function reportSpeed(entries: PerformanceObserverEntryList) {
  for (const { name, duration } of entries.getEntries()) {
    const { pathname } = new URL(name)
    if (pathname.startsWith('/api/')) send({ name: 'api', path: pathname, duration })
  }
}
if (url) new PerformanceObserver(reportSpeed).observe({ type: 'resource' })
