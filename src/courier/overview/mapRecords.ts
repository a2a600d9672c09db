import type { MapPoint } from '@/components/map/openTileMap'

export interface MapLabel extends MapPoint {
  title: string
}

export interface MapStop extends MapLabel {
  /** Its place in the run. */
  seq?: number | null
  /** The courier has the bag along. */
  onBoard: boolean
}

export interface MapCourier {
  userId: string
  color: string
  label: string
  /** Not fresh: the courier may be elsewhere by now. */
  position?: (MapPoint & { fresh: boolean }) | null
  riding: boolean
  stops: readonly MapStop[]
  /** In place of the scooter. */
  icon?: string
}

export interface CourierMapContent {
  venue?: (MapPoint & { name?: string }) | null
  couriers: readonly MapCourier[]
  waiting: readonly MapLabel[]
}
