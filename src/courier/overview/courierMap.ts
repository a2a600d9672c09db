/*
 * Draws a venue, its couriers and their stops on a Leaflet map, from scratch each time. Opening
 * waits for the library and then hands back a few methods that share what the closure remembers:
 * the points drawn last, whether somebody has moved the map, and until when a zoom counts as the
 * map's own. Each draw refills one layer, stores the new points and asks for a fit, which leaves
 * the view alone once somebody has moved it.
 */
import { mdiMoped, mdiStore } from '@mdi/js'
import { loadLeaflet, openTileMap, type MapPoint } from '@/components/map/openTileMap'
import { escapeHtml } from '@/device/print/documentText'
import type { CourierMapContent, MapCourier, MapLabel, MapStop } from './mapRecords'

type Leaflet = Awaited<ReturnType<typeof loadLeaflet>>

export interface CourierMap {
  draw(content: CourierMapContent): void
  /** Brings everything into sight; `force` also after somebody has moved the map. */
  fit(force?: boolean): void
  resize(): void
  remove(): void
}

/**
 * The view to begin with when the venue's place is not known.
 */
const poland = { lat: 52, lng: 19, zoom: 6 }
/** The map's own way to its new place begins zooms that nobody has asked for. */
const ownMoveTakes = 400
/**
 * Leaflet stacks markers by how far south they lie and adds these offsets to that, which lifts
 * couriers over the venue and the venue over stops.
 */
const above = { stop: 0, venue: 500, courier: 1000 }

function icon(path: string): string {
  return `<svg viewBox="0 0 24 24" aria-hidden="true"><path d="${escapeHtml(path)}"/></svg>`
}

/** The stops of the road still ahead, in their order. */
function routeOf(courier: MapCourier, venue: CourierMapContent['venue']): MapPoint[] {
  // On the road the line starts at the courier and keeps only the bags on board: with stop 1 on
  // board and stop 2 not, it runs from the position to stop 1. Before that it starts at the venue
  // and takes in each stop. A missing start is left out, and the line then begins at the first
  // stop.
  const { riding, position, stops } = courier
  const start = riding ? position : venue
  const ahead = inOrder(stops).filter(({ onBoard }) => onBoard || !riding)
  return [...(start ? [start] : []), ...ahead].map(({ lat, lng }) => ({ lat, lng }))
}

function inOrder(stops: readonly MapStop[]): MapStop[] {
  // Sorts a copy, as the caller's list is read-only. Stops without a number count as 99 and keep
  // their order among themselves.
  return [...stops].sort((a, b) => (a.seq ?? 99) - (b.seq ?? 99))
}

function pointsOf({ venue, couriers, waiting }: CourierMapContent): MapPoint[] {
  const theirs = couriers.flatMap(({ position, stops }) => [
    ...(position ? [position] : []),
    ...stops,
  ])
  return [...(venue ? [venue] : []), ...theirs, ...waiting]
}

/** Orders for one house would hide each other: their marks are one, which names them all. */
function onePerPlace<Mark extends MapLabel>(marks: readonly Mark[]): Mark[] {
  const places = new Map<string, Mark>()
  for (const mark of marks) {
    // Only exactly equal coordinates count as one place.
    const place = `${mark.lat},${mark.lng}`
    const other = places.get(place)
    // The copy leaves the caller's record as it was. All but the title comes from the first mark:
    // stops 2 and 4 at one house become one mark with number 2 and both titles.
    places.set(place, other ? { ...other, title: `${other.title} + ${mark.title}` } : mark)
  }
  return [...places.values()]
}

/** Draws the venue, its couriers and where they go. Gives nothing once the element has gone. */
export async function openCourierMap(
  element: HTMLElement,
  names: { zoomIn: string; zoomOut: string },
  venue: CourierMapContent['venue'],
): Promise<CourierMap | undefined> {
  const leaflet = await loadLeaflet()
  // The element may have left the page while the library was loading.
  if (!element.isConnected) return undefined
  const view = venue ? { lat: venue.lat, lng: venue.lng, zoom: 14 } : poland
  const map = openTileMap(leaflet, element, { ...view, names })
  const layer = leaflet.layerGroup().addTo(map)
  let points: MapPoint[] = []
  let isMoved = false
  let ownMoveUntil = 0
  map.on('dragstart', () => (isMoved = true))
  map.on('zoomstart', () => {
    // A fit starts zooms of its own, so only one that begins after its time has run out counts as
    // somebody's.
    if (Date.now() > ownMoveUntil) isMoved = true
  })

  function fit(force = false) {
    // This comes before the check for points, so a forced fit on an empty map still lets the next
    // draw move the view.
    if (force) isMoved = false
    const [first] = points
    if (isMoved || !first) return
    // Set before the map moves, because the zoom can start within the very next call.
    ownMoveUntil = Date.now() + ownMoveTakes
    // A single point spans no area to fit, so it gets a fixed zoom.
    if (points.length === 1) map.setView(first, 15)
    else {
      const corners = points.map(({ lat, lng }) => leaflet.latLng(lat, lng))
      // Marks are centred on their points and up to 30 pixels wide, so they reach 15 pixels beyond
      // the corners; the padding of 36 keeps them whole.
      map.fitBounds(leaflet.latLngBounds(corners), { padding: [36, 36], maxZoom: 16 })
    }
  }

  return {
    fit,
    draw(content) {
      layer.clearLayers()
      drawContent(leaflet, layer, content)
      // Has to be stored before the fit, which reads it.
      points = pointsOf(content)
      fit()
    },
    resize() {
      // Leaflet keeps the size it measured earlier, and without this the fit would reckon with the
      // old one.
      map.invalidateSize()
      fit()
    },
    remove: () => void map.remove(),
  }
}

/** Everything that comes from people is escaped: markers and their hints are written in HTML. */
function drawContent(
  leaflet: Leaflet,
  layer: ReturnType<Leaflet['layerGroup']>,
  { venue, couriers, waiting }: CourierMapContent,
) {
  function mark(point: MapPoint, kind: string, size: number, html: string, zIndexOffset: number) {
    const options = { className: `map-mark map-mark--${kind}`, html }
    const divIcon = leaflet.divIcon({
      ...options,
      iconSize: [size, size],
      iconAnchor: [size / 2, size / 2],
    })
    return leaflet.marker(point, { icon: divIcon, zIndexOffset, keyboard: false }).addTo(layer)
  }

  if (venue) {
    const marker = mark(venue, 'venue', 30, icon(mdiStore), above.venue)
    if (venue.name) marker.bindTooltip(escapeHtml(venue.name))
  }
  for (const point of onePerPlace(waiting)) {
    mark(point, 'waiting', 0, `<span>${escapeHtml(point.title)}</span>`, above.stop)
  }
  for (const courier of couriers) {
    const { color, label, position } = courier
    const route = routeOf(courier, venue)
    // A start without stops, or a lone stop without a start, makes no line.
    if (route.length > 1) {
      leaflet
        .polyline(route, { color, weight: 3, opacity: 0.75, dashArray: '6 8', interactive: false })
        .addTo(layer)
    }
    const style = `style="--courier: ${escapeHtml(color)}"`
    // Sorted before merging, so that a shared mark shows the lowest number of its stops.
    for (const stop of onePerPlace(inOrder(courier.stops))) {
      const html = `<b ${style}>${escapeHtml(String(stop.seq ?? '•'))}</b>`
      mark(stop, 'stop', 24, html, above.stop).bindTooltip(escapeHtml(stop.title))
    }
    if (position) {
      // An old position stays on the map and is only marked as old for the styles.
      const age = position.fresh ? '' : 'class="is-old"'
      const dot = `<i>${icon(courier.icon ?? mdiMoped)}</i>`
      const html = `<div ${style} ${age}>${dot}<span>${escapeHtml(label)}</span></div>`
      mark(position, 'courier', 30, html, above.courier)
    }
  }
}
