import {
  mdiBottleWineOutline,
  mdiCarrot,
  mdiCupboardOutline,
  mdiFridgeIndustrialOutline,
  mdiFridgeOutline,
  mdiGlassCocktail,
  mdiPackageVariant,
  mdiSnowflake,
  mdiSprayBottle,
  mdiWarehouse,
} from '@mdi/js'
import type { LabelKey } from '@/core/i18n/labels'
import type { WarehouseKind } from './records'

interface PlaceKind {
  icon: string
  label: LabelKey
}

/** What a storage place can be, in the order in which people choose from it. */
export const warehouseKinds: Readonly<Record<WarehouseKind, PlaceKind>> = {
  fridge: { icon: mdiFridgeOutline, label: 'WH_KIND_FRIDGE' },
  freezer: { icon: mdiSnowflake, label: 'WH_KIND_FREEZER' },
  dry: { icon: mdiCupboardOutline, label: 'WH_KIND_DRY' },
  cold_room: { icon: mdiFridgeIndustrialOutline, label: 'WH_KIND_COLD_ROOM' },
  veg: { icon: mdiCarrot, label: 'WH_KIND_VEG' },
  cellar: { icon: mdiBottleWineOutline, label: 'WH_KIND_CELLAR' },
  bar: { icon: mdiGlassCocktail, label: 'WH_KIND_BAR' },
  packaging: { icon: mdiPackageVariant, label: 'WH_KIND_PACKAGING' },
  chemical: { icon: mdiSprayBottle, label: 'WH_KIND_CHEMICAL' },
  other: { icon: mdiWarehouse, label: 'WH_KIND_OTHER' },
}

/** A kind that this application doesn't know counts as any other place. */
export function placeKind(kind: string | null | undefined): PlaceKind {
  const known: Partial<Record<string, PlaceKind>> = warehouseKinds
  return known[kind ?? ''] ?? warehouseKinds.other
}
