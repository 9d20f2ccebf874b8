import { $base } from '@/config/base'

const { url, project, mark } = $base.monitor
const send = (event: object) => url && navigator.sendBeacon(url, JSON.stringify({ id: project, ...event }))

let application = ''
/** Sets the chat application's id for later reports. */
export const setReportedApp = (id: number) => void (application = String(id))

export const report = (name: string, ext1: string) => send({ name, ext1, ext2: mark, ext3: application })

/** Reports the duration of each API request. */
function reportSpeed(entries: PerformanceObserverEntryList) {
  for (const { name, duration } of entries.getEntries()) {
    const { pathname } = new URL(name)
    if (pathname.startsWith('/api/')) send({ name: 'api', path: pathname, duration })
  }
}
if (url) new PerformanceObserver(reportSpeed).observe({ type: 'resource' })
