import { convert, type Position } from './coordinates'
import { isPhone } from '../native'

export interface Place extends Position {
  name: string
  address: string
}

const options = { enableHighAccuracy: true, timeout: 10_000, maximumAge: 60_000 }

async function locate(): Promise<{ coords: Position }> {
  if (isPhone) return (await import('@capacitor/geolocation')).Geolocation.getCurrentPosition(options)
  return new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, options))
}

/** Where the phone is, in the coordinates of Chinese maps (gcj02). Nothing when it may not or cannot tell. */
export const position = (): Promise<Position | undefined> =>
  Promise.race([
    locate().then(
      ({ coords }) => convert(coords, 'WGS84', 'GCJ02'),
      () => undefined,
    ),
    // The time-out does not run while the question for permission stays unanswered.
    new Promise<undefined>((resolve) => setTimeout(resolve, 20_000)),
  ])
