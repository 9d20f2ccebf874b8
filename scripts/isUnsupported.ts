import type { CompatStatement } from '@mdn/browser-compat-data'
import { oldest } from './oldestBrowsers.ts'

const phones = { chrome: oldest.chrome!, webview_android: oldest.chrome!, safari_ios: oldest.ios_saf! }

/** Whether at least one of the oldest supported phones lacks the feature. */
export const isUnsupported = ({ support }: CompatStatement) =>
  Object.entries(phones).some(([name, version]) => {
    const [latest] = [support[name as keyof typeof phones]].flat()
    return !latest?.version_added || latest.flags || parseFloat(latest.version_added.replace('≤', '')) > version
  })
