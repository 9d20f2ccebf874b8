import { isPhone } from '../native'
import { withTimeout } from '../withTimeout'
import { convert, type Position } from './coordinates'

export interface Place extends Position {
  name: string
  address: string
}

const options = { enableHighAccuracy: true, timeout: 10_000, maximumAge: 60_000 }

async function locate(): Promise<{ coords: Position }> {
  if (isPhone) return (await import('@capacitor/geolocation')).Geolocation.getCurrentPosition(options)
  return new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, options))
}

/** The phone's position in GCJ02, the coordinates of Chinese maps; undefined when unknown or not permitted. */
export const getPosition = (): Promise<Position | undefined> =>
  // The browser's own timeout doesn't run while it asks for permission.
  withTimeout(locate(), 20_000).then(
    ({ coords }) => convert(coords, 'WGS84', 'GCJ02'),
    () => undefined,
  )
