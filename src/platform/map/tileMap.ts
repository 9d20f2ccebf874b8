import 'leaflet/dist/leaflet.css'
import {
  circleMarker,
  control,
  icon,
  latLngBounds,
  layerGroup,
  map as mapIn,
  marker,
  tileLayer,
  type LatLngTuple,
  type PointTuple,
} from 'leaflet'
import type { Position } from './coordinates'

export interface Mark extends Position {
  name: string
  selected: boolean
  tap: () => void
}
const latLng = ({ latitude, longitude }: Position): LatLngTuple => [latitude, longitude]
/** The library takes text for markup. */
const textOf = (text: string) => Object.assign(document.createElement('span'), { textContent: text })
const nearZoom = 12
const pin = 36
/** Space for a pin at the sides, and for the page's card at the bottom. */
const padding: PointTuple = [pin, 180]

/** A map with markers. `tiles` is the address of its tiles, `image` the picture of a marker. */
export function tileMap(element: HTMLElement, { tiles, image }: { tiles: string; image: string }) {
  const map = mapIn(element, { zoomControl: false, attributionControl: false })
  if (tiles) tileLayer(tiles).addTo(map)
  control.zoom({ position: 'topright', zoomInTitle: '放大', zoomOutTitle: '缩小' }).addTo(map)
  control.scale({ imperial: false, position: 'topleft' }).addTo(map)
  const look = icon({ iconUrl: image, iconSize: [pin, pin], iconAnchor: [pin / 2, pin], tooltipAnchor: [0, 0] })
  const shown = layerGroup().addTo(map)

  return {
    /** Replaces earlier markers. */
    mark(marks: Mark[]) {
      shown.clearLayers()
      for (const { name, selected, tap, ...position } of marks)
        marker(latLng(position), { icon: look, alt: name, zIndexOffset: selected ? 1000 : 0 })
          .bindTooltip(textOf(name), {
            permanent: true,
            interactive: true,
            direction: 'bottom',
            className: selected ? 'on' : '',
          })
          .on('click', tap)
          .addTo(shown)
    },
    markUser: (position: Position) => void circleMarker(latLng(position)).addTo(map),
    /** Shows one position in the middle, and all the others around it. */
    show(middle: Position, others: Position[] = []) {
      // With a point opposite to each of them, the bounds have the same middle.
      const centre = map.project(latLng(middle), nearZoom)
      const points = others.map((position) => map.project(latLng(position), nearZoom))
      const opposite = points.map((point) => centre.multiplyBy(2).subtract(point))
      const around = [centre, ...points, ...opposite].map((point) => map.unproject(point, nearZoom))
      map.fitBounds(latLngBounds(around), { maxZoom: nearZoom, padding, animate: false })
    },
    remove: () => void map.remove(),
  }
}
