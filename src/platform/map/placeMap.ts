import { convert, type Position } from './coordinates'
import { loadMapApi, type FoundPoint } from './mapApi'
import type { Place } from './position'

const asPlace = ({ title, address = '', point }: FoundPoint): Place => ({
  name: title,
  address,
  ...convert({ latitude: point.lat, longitude: point.lng }, 'BD09', 'GCJ02'),
})

/**
 * A map to choose a place on. `show` gets the places around its centre, or those that `search` finds. Rejects when the
 * map service is unreachable.
 */
export async function placeMap(element: HTMLElement, key: string, show: (places: Place[]) => void) {
  const { Map, Point, Geocoder, LocalSearch } = await loadMapApi(key)
  const map = new Map(element)
  map.enableScrollWheelZoom(true)

  /** Answers to older requests are ignored. */
  let latest: unknown
  function showAround() {
    const point = map.getCenter()
    latest = point
    new Geocoder().getLocation(
      point,
      (place) => {
        if (latest !== point || !place) return
        show([{ title: '地图中间的位置', address: place.address, point }, ...place.surroundingPois].map(asPlace))
      },
      { numPois: 12 },
    )
  }
  map.addEventListener('moveend', showAround)

  const local = new LocalSearch(map, {
    pageCapacity: 20,
    onSearchComplete(found) {
      if (found && latest === found.keyword)
        show(Array.from({ length: found.getCurrentNumPois() }, (_, i) => asPlace(found.getPoi(i))))
    },
  })

  return {
    moveTo(center: Position) {
      const { latitude, longitude } = convert(center, 'GCJ02', 'BD09')
      map.centerAndZoom(new Point(longitude, latitude), 16)
      showAround()
    },
    /** An empty word shows the places around the centre again. */
    search(word: string) {
      if (!word) return showAround()
      latest = word
      local.search(word)
    },
  }
}
