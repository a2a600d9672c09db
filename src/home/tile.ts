import { addLabels } from '@/core/i18n/labels'
import homeLabels from '@/core/i18n/polish/homes.json'

// Whoever works in the office sees tiles first, before the whole dictionary is there.
addLabels(homeLabels)

/** A large button of a home page. Its address is also what its place and its uses are kept under. */
export interface TileItem {
  to: string
  icon: string
  title: string
  subtitle: string
}

export interface TileGroup {
  heading?: string
  block?: string
  tiles: TileItem[]
}

/** Within a block people arrange their tiles as they like. */
export const tileBlock = {
  manager: 'manager',
  supplyOrdering: 'supply.ordering',
  supplyPurchases: 'supply.purchases',
  supplyStock: 'supply.other',
  ownerManage: 'owner.manage',
  ownerConfig: 'owner.config',
} as const

/** The family of colours by which a block is known on every page. */
export function hueOf(block?: string): string | undefined {
  if (block === tileBlock.manager) return 'blue'
  if (block?.startsWith('supply')) return 'teal'
  if (block === tileBlock.ownerManage) return 'peach'
  if (block === tileBlock.ownerConfig) return 'sand'
  return undefined
}

export function tile(to: string, icon: string, title: string, subtitle: string): TileItem {
  return { to, icon, title, subtitle }
}

/** The tiles that are of use in this venue: a list names the others as `false`. */
export function present(tiles: (TileItem | false)[]): TileItem[] {
  return tiles.filter((one) => one !== false)
}
