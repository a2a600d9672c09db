/*
 * Keeps one table of the statistics tabs and answers two questions from it: what a tab is called,
 * and which tab a requested view may open. Both look a tab up by its id and take the first match,
 * so the ids must stay unique.
 */
import {
  mdiAccountClockOutline,
  mdiCalendarCheckOutline,
  mdiCashMultiple,
  mdiRobotOutline,
  mdiScaleBalance,
  mdiShieldSearch,
  mdiSilverwareForkKnife,
  mdiStorefrontOutline,
  mdiTimerOutline,
} from '@mdi/js'
import type { LabelKey } from '@/core/i18n/labels'

export type StatsTab =
  | 'sales'
  | 'menu'
  | 'network'
  | 'variance'
  | 'control'
  | 'buffet'
  | 'kds'
  | 'labor'
  | 'reservations'
  | 'waiter'

interface TabLook {
  id: StatsTab
  label: LabelKey
  icon: string
  /** Tells the tabs apart, and nothing more. */
  colour: string
  /** What things cost, and who does what, is for owners only. */
  forOwners?: boolean
}

/**
 * Filtering keeps this order. A tab without `forOwners` opens for everybody, so one that shows
 * costs has to set it.
 */
export const statsTabs: readonly TabLook[] = [
  { id: 'sales', label: 'STATS_TAB_SALES', icon: mdiCashMultiple, colour: 'mint' },
  {
    id: 'menu',
    label: 'STATS_TAB_MENU',
    icon: mdiSilverwareForkKnife,
    colour: 'peach',
    forOwners: true,
  },
  {
    id: 'network',
    label: 'STATS_TAB_NETWORK',
    icon: mdiStorefrontOutline,
    colour: 'sky',
    forOwners: true,
  },
  {
    id: 'variance',
    label: 'STATS_TAB_VARIANCE',
    icon: mdiScaleBalance,
    colour: 'clay',
    forOwners: true,
  },
  {
    id: 'control',
    label: 'STATS_TAB_CONTROL',
    icon: mdiShieldSearch,
    colour: 'grape',
    forOwners: true,
  },
  { id: 'buffet', label: 'NAV_BUFFET', icon: mdiSilverwareForkKnife, colour: 'lemon' },
  { id: 'kds', label: 'STATS_TAB_KDS', icon: mdiTimerOutline, colour: 'sky' },
  {
    id: 'labor',
    label: 'STATS_TAB_LABOR',
    icon: mdiAccountClockOutline,
    colour: 'peach',
    forOwners: true,
  },
  {
    id: 'reservations',
    label: 'STATS_TAB_RESERVATIONS',
    icon: mdiCalendarCheckOutline,
    colour: 'mint',
  },
  {
    id: 'waiter',
    label: 'STATS_TAB_AI',
    icon: mdiRobotOutline,
    colour: 'grape',
    forOwners: true,
  },
]

/**
 * Each StatsTab has an entry above, but the compiler doesn't check that, hence the general title
 * as a fallback.
 */
export function tabLabel(tab: StatsTab): LabelKey {
  return statsTabs.find(({ id }) => id === tab)?.label ?? 'STATS_TITLE'
}

/** The tab that an address asks for, as far as this person may see it. */
export function openingTab(view: string, isOwner: boolean): StatsTab {
  // `view` is free text, so an unknown or empty one finds nothing and ends at sales.
  const asked = statsTabs.find(({ id }) => id === view)
  // A missing `forOwners` counts as open: 'buffet' opens without ownership, while 'labor' turns
  // into 'sales'.
  return asked && (isOwner || !asked.forOwners) ? asked.id : 'sales'
}
