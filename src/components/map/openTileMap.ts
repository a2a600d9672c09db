import type { Map as LeafletMap } from 'leaflet'
import { runtimeConfig } from '@/core/config'
import './tileMap.css'

export interface MapPoint {
  lat: number
  lng: number
}

interface TileMapOptions extends MapPoint {
  zoom: number
  /** What the buttons are called. */
  names: { zoomIn: string; zoomOut: string }
}

/** The library and its styles, fetched when the first map is opened. */
export async function loadLeaflet() {
  const [leaflet] = await Promise.all([import('leaflet'), import('leaflet/dist/leaflet.css')])
  return leaflet
}

/** A map of the installation's own pictures, with nothing on it yet. */
export function openTileMap(
  leaflet: Awaited<ReturnType<typeof loadLeaflet>>,
  element: HTMLElement,
  { lat, lng, zoom, names }: TileMapOptions,
): LeafletMap {
  const { mapTiles, mapAttribution } = runtimeConfig()
  const map = leaflet.map(element, {
    zoomControl: false,
    attributionControl: false,
    // The library's own would run on, and fail, after its map has left the page.
    zoomAnimation: false,
  })
  map.setView({ lat, lng }, zoom)
  leaflet.control.zoom({ zoomInTitle: names.zoomIn, zoomOutTitle: names.zoomOut }).addTo(map)
  leaflet.control.attribution({ prefix: false }).addTo(map)
  leaflet.tileLayer(mapTiles, { attribution: mapAttribution, maxZoom: 19 }).addTo(map)
  return map
}
