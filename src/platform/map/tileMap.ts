import { circleMarker, control, icon, layerGroup, map as mapIn, marker, tileLayer, type LatLngTuple } from 'leaflet'
import 'leaflet/dist/leaflet.css'
import type { Position } from './coordinates'

export interface Mark extends Position {
  name: string
  on: boolean
  tap: () => void
}
const at = ({ latitude, longitude }: Position): LatLngTuple => [latitude, longitude]
const nearZoom = 12
const pin = 36

/** A map to be moved and zoomed, over the tiles of this address or else a plain ground. Marks show the picture `image`. */
export function tileMap(element: HTMLElement, { tiles, image }: { tiles: string; image: string }) {
  const map = mapIn(element, { zoomControl: false, attributionControl: false })
  if (tiles) tileLayer(tiles).addTo(map)
  control.zoom({ position: 'topright', zoomInTitle: '放大', zoomOutTitle: '缩小' }).addTo(map)
  control.scale({ imperial: false, position: 'topleft' }).addTo(map)
  const look = icon({ iconUrl: image, iconSize: [pin, pin], iconAnchor: [pin / 2, pin], tooltipAnchor: [0, 0] })
  const shown = layerGroup().addTo(map)

  return {
    /** Takes the place of earlier marks. */
    mark(marks: Mark[]) {
      shown.clearLayers()
      for (const { name, on, tap, ...position } of marks)
        marker(at(position), { icon: look, alt: name, zIndexOffset: on ? 1000 : 0 })
          .bindTooltip(name, { permanent: true, direction: 'bottom', className: on ? 'on' : '' })
          .on('click', tap)
          .addTo(shown)
    },
    /** Where the user is. */
    markOwn: (position: Position) => void circleMarker(at(position)).addTo(map),
    moveTo: (position: Position) => void map.setView(at(position), nearZoom),
    remove: () => void map.remove(),
  }
}
