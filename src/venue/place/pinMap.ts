import type { LeafletMouseEvent } from 'leaflet'
import { loadLeaflet, openTileMap, type MapPoint } from '@/components/map/openTileMap'
import './pinMap.css'

interface PinMapOptions extends MapPoint {
  zoom: number
  /** What the pin and the buttons are called. */
  names: { pin: string; zoomIn: string; zoomOut: string }
  /** Somebody has moved the pin, or tapped on the map. */
  onPick(point: MapPoint): void
}

export interface PinMap {
  /** Moves the pin there, and the map with it: as near as asked, else near enough to see a door. */
  show(point: MapPoint, zoom?: number): void
  remove(): void
}

/** A map with one pin. */
export async function openPinMap(element: HTMLElement, options: PinMapOptions): Promise<PinMap> {
  const { names, onPick } = options
  const leaflet = await loadLeaflet()
  const map = openTileMap(leaflet, element, options)

  const size = 22
  const icon = leaflet.divIcon({
    className: 'map-pin',
    iconSize: [size, size],
    iconAnchor: [size / 2, size / 2],
  })
  const pin = leaflet.marker(options, { icon, draggable: true, title: names.pin }).addTo(map)
  pin.on('dragend', () => onPick(pin.getLatLng()))
  map.on('click', ({ latlng }: LeafletMouseEvent) => {
    pin.setLatLng(latlng)
    onPick(latlng)
  })

  // A dialog may still be growing when its map is built.
  const measuring = setTimeout(() => map.invalidateSize(), 250)
  return {
    show(point, closer) {
      pin.setLatLng(point)
      const now = map.getZoom()
      map.setView(point, closer ?? (now >= 15 ? now : 17))
    },
    remove() {
      clearTimeout(measuring)
      map.remove()
    },
  }
}
