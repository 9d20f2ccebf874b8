import { loadMapApi, type Point } from './mapApi'

export interface Place {
  /** Shown until the address is found. */
  center: Point
  zoom: number
  /** Gets a marker. */
  address: string
  city: string
}

const bottomRight = 3

/** Rejects when the map service is unreachable. */
export async function drawMap(element: HTMLElement, key: string, { center, zoom, address, city }: Place) {
  const { Map, Point, Marker, Geocoder, OverviewMapControl, NavigationControl, ScaleControl } = await loadMapApi(key)
  const map = new Map(element)
  map.centerAndZoom(new Point(center.lng, center.lat), zoom)
  new Geocoder().getPoint(
    address,
    (point) => {
      if (!point) return
      map.centerAndZoom(point, zoom)
      map.addOverlay(new Marker(point))
    },
    city,
  )
  map.enableScrollWheelZoom(true)
  map.addControl(new OverviewMapControl({ isOpen: false, anchor: bottomRight }))
  map.addControl(new NavigationControl())
  map.addControl(new ScaleControl())
}
