import { expect, test } from 'vitest'
import { convert } from './coordinates'

test.each([
  ['Shanghai', [31.1774276, 121.5272106], [31.175304, 121.5315419]],
  ['Shenzhen', [22.543847, 113.912316], [22.5407961, 113.9171765]],
  ['Beijing', [39.911954, 116.377817], [39.9133455, 116.3840472]],
  ['Niigata, outside China', [37.9, 139.02], [37.9, 139.02]],
])('%s', (_, [latitude = 0, longitude = 0], [north = 0, east = 0]) => {
  const moved = convert({ latitude, longitude }, 'WGS84', 'GCJ02')
  expect(moved.latitude).toBeCloseTo(north, 6)
  expect(moved.longitude).toBeCloseTo(east, 6)
})

test('Baidu’s coordinates convert both ways', () => {
  const moved = convert({ latitude: 39.90923, longitude: 116.397428 }, 'GCJ02', 'BD09')
  expect(moved.latitude).toBeCloseTo(39.91557, 4)
  expect(moved.longitude).toBeCloseTo(116.40381, 4)
  const back = convert(moved, 'BD09', 'GCJ02')
  expect(back.latitude).toBeCloseTo(39.90923, 5)
  expect(back.longitude).toBeCloseTo(116.397428, 5)
})
