export interface Point {
  lng: number
  lat: number
}
interface ServiceMap {
  centerAndZoom(point: Point, zoom: number): void
  getCenter(): Point
  addEventListener(event: 'moveend', listener: () => void): void
  enableScrollWheelZoom(on: boolean): void
  addControl(control: object): void
  addOverlay(overlay: object): void
}
export interface FoundPoint {
  title: string
  address?: string
  point: Point
}
interface Around {
  address: string
  surroundingPois: FoundPoint[]
}
interface Found {
  keyword: string
  getCurrentNumPois(): number
  getPoi(index: number): FoundPoint
}

/** The parts of Baidu's script that the app uses. */
interface MapApi {
  Map: new (element: HTMLElement) => ServiceMap
  Point: new (lng: number, lat: number) => Point
  Marker: new (point: Point) => object
  Geocoder: new () => {
    getPoint(address: string, answer: (point: Point | null) => void, city: string): void
    getLocation(point: Point, answer: (place: Around | null) => void, options: { numPois: number }): void
  }
  LocalSearch: new (
    near: ServiceMap,
    options: { pageCapacity: number; onSearchComplete: (found?: Found) => void },
  ) => { search(word: string): void }
  OverviewMapControl: new (options: object) => object
  NavigationControl: new () => object
  ScaleControl: new () => object
}

let api: Promise<MapApi> | undefined
/** Rejects when the map service is unreachable. The next call tries again. */
export function loadMapApi(key: string): Promise<MapApi> {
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
