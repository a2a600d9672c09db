/*
 * Gives each desk tab its icon and title, both looked up by the tab's board.
 */
import { mdiGlassCocktail, mdiMoped, mdiRoomServiceOutline, mdiStove } from '@mdi/js'
import type { Labels } from '@/core/i18n/labels'
import type { DeskTab } from './layout'

const icons = {
  sala: mdiRoomServiceOutline,
  kitchen: mdiStove,
  bar: mdiGlassCocktail,
  lada: mdiRoomServiceOutline,
  kurier: mdiMoped,
}

/**
 * Names of labels and not texts; the constant type lets them serve as keys of the labels.
 */
const titles = {
  sala: 'DESK_TAB_SALA',
  kitchen: 'DESK_TAB_KITCHEN',
  bar: 'DESK_TAB_BAR',
  lada: 'DESK_TAB_LADA',
  kurier: 'ROLE_COURIER',
} as const

export function tabIcon({ board }: DeskTab): string {
  return icons[board]
}

export function tabTitle(labels: Labels, { board, name }: DeskTab): string {
  // The venue's own name comes first, and an empty one counts as none.
  return name || labels[titles[board]]
}
