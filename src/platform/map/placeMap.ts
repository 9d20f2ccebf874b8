import { convert } from './coordinates'
import { loadMapApi, type FoundPoint } from './mapApi'
import type { Place } from './position'

const asPlace = ({ title, address = '', point }: FoundPoint): Place => ({
  name: title,
  address,
  ...convert({ latitude: point.lat, longitude: point.lng }, 'BD09', 'GCJ02'),
})

/**
 * A map to be moved under a finger. `show` gets the places around its middle, and those that `search` finds; only the
 * newest question is answered. Rejects when the map service can't be reached.
 */
export async function placeMap(element: HTMLElement, key: string, show: (places: Place[]) => void) {
  const { Map, Point, Geocoder, LocalSearch } = await loadMapApi(key)
  const map = new Map(element)
  map.enableScrollWheelZoom(true)

  let asked: unknown
  function around() {
    const point = map.getCenter()
    asked = point
    new Geocoder().getLocation(
      point,
      (place) => {
        if (asked !== point || !place) return
        show([{ title: '地图中间的位置', address: place.address, point }, ...place.surroundingPois].map(asPlace))
      },
      { numPois: 12 },
    )
  }
  map.addEventListener('moveend', around)

  const local = new LocalSearch(map, {
    pageCapacity: 20,
    onSearchComplete(found) {
      if (found && asked === found.keyword)
        show(Array.from({ length: found.getCurrentNumPois() }, (_, i) => asPlace(found.getPoi(i))))
    },
  })

  return {
    moveTo(middle: Pick<Place, 'latitude' | 'longitude'>) {
      const { latitude, longitude } = convert(middle, 'GCJ02', 'BD09')
      map.centerAndZoom(new Point(longitude, latitude), 16)
      around()
    },
    /** Without a word the places around the middle come again. */
    search(word: string) {
      if (!word) return around()
      asked = word
      local.search(word)
    },
  }
}
