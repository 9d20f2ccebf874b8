import gcoord from 'gcoord'

export interface Position {
  latitude: number
  longitude: number
}

/** WGS84 comes from GPS, GCJ02 is for Chinese maps, and BD09 for Baidu's. */
type System = 'WGS84' | 'GCJ02' | 'BD09'

export function convert({ latitude, longitude }: Position, from: System, to: System): Position {
  const [x, y] = gcoord.transform([longitude, latitude], gcoord[from], gcoord[to])
  return { latitude: y, longitude: x }
}
