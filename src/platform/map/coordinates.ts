import gcoord from 'gcoord'

export interface Position {
  latitude: number
  longitude: number
}

/** WGS84 is what satellites tell, GCJ02 what Chinese maps use, and BD09 what Baidu's maps use. */
type System = 'WGS84' | 'GCJ02' | 'BD09'

export function convert({ latitude, longitude }: Position, from: System, to: System): Position {
  const [x, y] = gcoord.transform([longitude, latitude], gcoord[from], gcoord[to])
  return { latitude: y, longitude: x }
}
