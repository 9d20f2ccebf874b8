import type { CompatStatement } from '@mdn/browser-compat-data'
import { floor } from './floor.ts'

const phones = { chrome: floor.chrome!, webview_android: floor.chrome!, safari_ios: floor.ios_saf! }

/** Whether one of the oldest phones that the app is for is without it. */
export const isLacking = ({ support }: CompatStatement) =>
  Object.entries(phones).some(([name, version]) => {
    const [latest] = [support[name as keyof typeof phones]].flat()
    return !latest?.version_added || latest.flags || parseFloat(latest.version_added.replace('≤', '')) > version
  })
