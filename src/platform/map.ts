/** What this file calls of the map service's script. */
interface MapApi {
  Map: new (element: HTMLElement) => {
    centerAndZoom(point: object, zoom: number): void
    enableScrollWheelZoom(on: boolean): void
    addControl(control: object): void
    addOverlay(overlay: object): void
  }
  Point: new (lng: number, lat: number) => object
  Marker: new (point: object) => object
  Geocoder: new () => { getPoint(address: string, found: (point: object | null) => void, city: string): void }
  OverviewMapControl: new (options: object) => object
  NavigationControl: new () => object
  ScaleControl: new () => object
}
export interface Place {
  center: { lng: number; lat: number }
  zoom: number
  /** Gets the marker and the middle, once the service has found it. */
  address: string
  city: string
}

let api: Promise<MapApi> | undefined
function loadApi(key: string): Promise<MapApi> {
  api ??= new Promise<MapApi>((resolve, reject) => {
    const ready = () => resolve((window as unknown as { BMap: MapApi }).BMap)
    Object.assign(window, { mapReady: ready })
    const script = document.createElement('script')
    script.src = `https://api.map.baidu.com/api?v=3.0&ak=${encodeURIComponent(key)}&callback=mapReady`
    script.onerror = reject
    document.head.append(script)
  })
  api.catch(() => (api = undefined))
  return api
}

const bottomRight = 3

/** Rejects when the map service can't be reached. */
export async function drawMap(element: HTMLElement, key: string, { center, zoom, address, city }: Place) {
  const { Map, Point, Marker, Geocoder, OverviewMapControl, NavigationControl, ScaleControl } = await loadApi(key)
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
