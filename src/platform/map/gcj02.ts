export interface Position {
  latitude: number
  longitude: number
}

const { PI, abs, atan2, cos, hypot, sin, sqrt } = Math
const axis = 6378245
const flattening = 0.006693421622965943

const wave = (x: number, ...parts: [size: number, length: number][]) =>
  parts.reduce((sum, [size, length]) => sum + (size * sin((x * PI) / length) * 2) / 3, 0)

/** The satellites' position (WGS-84) as Chinese maps draw it. Elsewhere both are the same. */
export function toGcj02({ latitude, longitude }: Position): Position {
  if (latitude < 0.8293 || latitude > 55.8271 || longitude < 72.004 || longitude > 137.8347)
    return { latitude, longitude }
  const [x, y] = [longitude - 105, latitude - 35]
  const common = 0.1 * x * y + wave(x, [20, 1 / 6], [20, 1 / 2])
  const north =
    common - 100 + 2 * x + 3 * y + 0.2 * y * y + 0.2 * sqrt(abs(x)) + wave(y, [20, 1], [40, 3], [160, 12], [320, 30])
  const east =
    common + 300 + x + 2 * y + 0.1 * x * x + 0.1 * sqrt(abs(x)) + wave(x, [20, 1], [40, 3], [150, 12], [300, 30])

  const angle = (latitude * PI) / 180
  const bend = 1 - flattening * sin(angle) ** 2
  const meridian = (axis * (1 - flattening)) / bend ** 1.5
  const parallel = (axis / sqrt(bend)) * cos(angle)
  return {
    latitude: latitude + (north * 180) / (meridian * PI),
    longitude: longitude + (east * 180) / (parallel * PI),
  }
}

// One of the map services bends that position once more, for its own maps (BD-09).
const turn = (3000 * PI) / 180
const bent = (longitude: number, latitude: number, way: 1 | -1) => {
  const distance = hypot(longitude, latitude) + way * 0.00002 * sin(latitude * turn)
  const angle = atan2(latitude, longitude) + way * 0.000003 * cos(longitude * turn)
  return { longitude: distance * cos(angle), latitude: distance * sin(angle) }
}
export function toBd09({ latitude, longitude }: Position): Position {
  const moved = bent(longitude, latitude, 1)
  return { latitude: moved.latitude + 0.006, longitude: moved.longitude + 0.0065 }
}
export const fromBd09 = ({ latitude, longitude }: Position): Position => bent(longitude - 0.0065, latitude - 0.006, -1)
