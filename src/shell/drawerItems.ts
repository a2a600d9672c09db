/*
 * Builds the drawer's entries for a role from two tables in which each entry says for itself where
 * it belongs. Bar, kitchen and waiter take theirs from the station table, sorted by a number for
 * each role; everybody else, also somebody without a role, takes the office table in its written
 * order. Both ways drop what the venue's channels rule out and then turn the entry into an item
 * with its title looked up. `drawerItems` chooses between them and puts the supply panel first for
 * whoever helps with supply.
 */
import {
  mdiBasketCheckOutline,
  mdiBookOpenVariantOutline,
  mdiCalendarAccountOutline,
  mdiCalendarClockOutline,
  mdiCartOutline,
  mdiClipboardArrowRightOutline,
  mdiClipboardListOutline,
  mdiClockOutline,
  mdiCounter,
  mdiDeleteAlertOutline,
  mdiDolly,
  mdiFridgeOutline,
  mdiHistory,
  mdiMonitorDashboard,
  mdiMoped,
  mdiPackageVariantClosed,
  mdiPotSteamOutline,
  mdiReceiptTextOutline,
  mdiSilverwareForkKnife,
  mdiStorefrontOutline,
  mdiTrayArrowDown,
  mdiViewDashboardOutline,
} from '@mdi/js'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import { reservationsOn, venueChannels, type VenueChannels } from '@/core/session/channels'
import type { VenueRole } from '@/core/session/roles'

export interface DrawerItem {
  to: string
  icon: string
  title: string
  /** Stands in the folded group at the end. */
  more?: boolean
}

/**
 * One shape for both tables. `Place` is a set of numbers by role in the station table, and a list
 * of roles or null in the office one.
 */
interface Entry<Place> {
  to: string
  icon: string
  label: LabelKey
  /** Where it stands, and for whom. */
  place: Place
  /**
   * Left out where the entry depends on no channel.
   */
  shown?: (channels: VenueChannels) => boolean
}

/**
 * The roles sorted by number. `isStationRole` has to name the same ones, as the compiler doesn't
 * compare its body with this type.
 */
type StationRole = 'bar' | 'kitchen' | 'waiter'

/** Places in each role's list; "more" puts an entry into the folded group. */
type StationPlaces = Partial<Record<StationRole, number | `${number} more`>>

const tracksStock = (channels: VenueChannels) => channels.stockTrackingEnabled
const hasBuffet = (channels: VenueChannels) => channels.buffetEnabled

/**
 * The numbers make the order, not the rows. Each role counts for itself: '/supplies' is third for
 * the waiter but '10 more' for the bar. A role that isn't named doesn't get the entry. Folded
 * entries count on from the main ones, so they sort behind them.
 */
const stationEntries: Entry<StationPlaces>[] = [
  {
    to: '/desk',
    icon: mdiViewDashboardOutline,
    label: 'DESK_TITLE',
    place: { bar: 1, kitchen: 1, waiter: 1 },
  },
  {
    to: '/availability',
    icon: mdiCounter,
    label: 'NAV_AVAILABILITY',
    place: { bar: 2, kitchen: 2 },
    shown: tracksStock,
  },
  {
    to: '/recipes',
    icon: mdiBookOpenVariantOutline,
    label: 'NAV_RECIPES',
    place: { bar: 3, kitchen: 3 },
  },
  { to: '/prep', icon: mdiPotSteamOutline, label: 'NAV_PREP', place: { bar: 4, kitchen: 4 } },
  {
    to: '/prep?stock=1',
    icon: mdiFridgeOutline,
    label: 'NAV_PREP_STOCK',
    place: { bar: 5, kitchen: 5 },
  },
  {
    to: '/writeoffs',
    icon: mdiDeleteAlertOutline,
    label: 'NAV_WRITEOFFS',
    place: { bar: 6, kitchen: 6, waiter: 2 },
  },
  {
    to: '/worktime',
    icon: mdiClockOutline,
    label: 'NAV_WORKTIME',
    place: { bar: 7, kitchen: 7, waiter: 7 },
  },
  {
    to: '/me',
    icon: mdiCalendarAccountOutline,
    label: 'ME_TITLE',
    place: { bar: 8, kitchen: 8, waiter: 8 },
  },
  {
    to: '/purchases',
    icon: mdiBasketCheckOutline,
    label: 'SUPPLY_GROUP_PURCHASES',
    place: { kitchen: '9 more' },
  },
  {
    to: '/buffet',
    icon: mdiSilverwareForkKnife,
    label: 'NAV_BUFFET',
    place: { bar: '9 more', kitchen: '10 more' },
    shown: hasBuffet,
  },
  {
    to: '/supplies',
    icon: mdiTrayArrowDown,
    label: 'NAV_SUPPLIES',
    place: { bar: '10 more', kitchen: '11 more', waiter: 3 },
  },
  {
    to: '/history',
    icon: mdiHistory,
    label: 'HISTORY_TITLE',
    place: { bar: '11 more', kitchen: '12 more', waiter: 4 },
  },
  {
    to: '/receipts',
    icon: mdiReceiptTextOutline,
    label: 'FISCAL_PANEL_TITLE',
    place: { bar: '12 more', waiter: 5 },
  },
  {
    to: '/admin/reservations',
    icon: mdiCalendarClockOutline,
    label: 'RESERVATIONS_TITLE',
    place: { bar: '13 more', kitchen: '13 more', waiter: 6 },
    shown: reservationsOn,
  },
]

/** The list of everybody who works at no station, in its order; without roles an entry is for all. */
const officeEntries: Entry<VenueRole[] | null>[] = [
  { to: '/owner', icon: mdiStorefrontOutline, label: 'MANAGE_VENUE', place: ['owner'] },
  { to: '/manager', icon: mdiMonitorDashboard, label: 'OPS_TITLE', place: ['owner', 'manager'] },
  { to: '/supply', icon: mdiDolly, label: 'PANEL_SUPPLY', place: ['supply'] },
  {
    to: '/desk',
    icon: mdiViewDashboardOutline,
    label: 'DESK_TITLE',
    place: ['owner', 'manager'],
  },
  { to: '/courier', icon: mdiMoped, label: 'COURIER_BOARD', place: ['courier'] },
  {
    to: '/admin/reservations',
    icon: mdiCalendarClockOutline,
    label: 'RESERVATIONS_TITLE',
    place: ['owner', 'manager', 'supply', 'courier'],
    shown: reservationsOn,
  },
  {
    to: '/buffet',
    icon: mdiSilverwareForkKnife,
    label: 'NAV_BUFFET',
    place: ['supply'],
    shown: hasBuffet,
  },
  {
    to: '/shopping',
    icon: mdiCartOutline,
    label: 'NAV_SHOPPING',
    place: ['supply'],
    shown: tracksStock,
  },
  {
    to: '/products',
    icon: mdiPackageVariantClosed,
    label: 'NAV_PRODUCTS',
    place: ['supply'],
    shown: tracksStock,
  },
  {
    to: '/orders',
    icon: mdiClipboardArrowRightOutline,
    label: 'NAV_ORDERS',
    place: ['supply'],
    shown: tracksStock,
  },
  {
    to: '/stocktake',
    icon: mdiClipboardListOutline,
    label: 'NAV_STOCKTAKE',
    place: ['supply'],
    shown: tracksStock,
  },
  { to: '/writeoffs', icon: mdiDeleteAlertOutline, label: 'NAV_WRITEOFFS', place: null },
  {
    to: '/supplies',
    icon: mdiTrayArrowDown,
    label: 'NAV_SUPPLIES',
    place: ['owner', 'manager', 'supply'],
  },
  { to: '/worktime', icon: mdiClockOutline, label: 'NAV_WORKTIME', place: null },
  { to: '/me', icon: mdiCalendarAccountOutline, label: 'ME_TITLE', place: null },
  {
    to: '/schedule',
    icon: mdiCalendarClockOutline,
    label: 'SCHED_TITLE',
    place: ['owner', 'manager'],
  },
  {
    to: '/availability',
    icon: mdiCounter,
    label: 'NAV_AVAILABILITY',
    place: ['supply'],
    shown: tracksStock,
  },
]

function stationItems(role: StationRole): DrawerItem[] {
  // `parseInt` stops at the first character that is no digit, so 8 gives 8 and '10 more' gives 10.
  // Compared as text, '10 more' would come before '9 more'. An entry without a place for the role
  // would give NaN, which is why the filter below runs before the sort. That filter also makes a
  // new array, so sorting leaves the shared table as it is.
  const placeOf = ({ place }: Entry<StationPlaces>) => parseInt(String(place[role]))
  return stationEntries
    .filter((entry) => entry.place[role] !== undefined && isShown(entry))
    .sort((a, b) => placeOf(a) - placeOf(b))
    .map((entry) => ({ ...itemOf(entry), more: String(entry.place[role]).endsWith('more') }))
}

/** The drawer's list for somebody with this role and these extra roles. */
export function drawerItems(
  role: VenueRole | null,
  extraRoles: readonly VenueRole[] = [],
): DrawerItem[] {
  const helpsWithSupply = extraRoles.includes('supply')
  const items = isStationRole(role) ? stationItems(role) : officeItems(role)
  // Taken from the office table for station roles too, since their own has no such entry.
  const supply = officeEntries.filter(({ to }) => to === '/supply').map(itemOf)
  // Somebody whose main role is supply has the panel in the list already; without this it would
  // stand there twice when the extra roles name supply as well.
  const others = items.filter(({ to }) => to !== '/supply')
  return helpsWithSupply ? [...supply, ...others] : items
}

function isStationRole(role: VenueRole | null): role is StationRole {
  // Null fails all three comparisons and so goes on to the office table.
  return role === 'bar' || role === 'kitchen' || role === 'waiter'
}

/**
 * Without a role only the entries whose place is null remain: write-offs, work time and '/me'. For
 * a role the rows keep their order, so moving a row moves it for each role that has it.
 */
function officeItems(role: VenueRole | null): DrawerItem[] {
  return officeEntries
    .filter((entry) => !entry.place || (role !== null && entry.place.includes(role)))
    .filter(isShown)
    .map(itemOf)
}

function isShown({ shown }: Entry<unknown>): boolean {
  // A missing condition gives undefined and counts as shown. `??` lets a false answer stand, where
  // `||` would turn it into true.
  return shown?.(venueChannels.value) ?? true
}

/**
 * Copies only what the drawer needs; place and condition stay behind. `stationItems` adds `more`
 * afterwards, while office items go without it.
 */
function itemOf({ to, icon, label }: Entry<unknown>): DrawerItem {
  return { to, icon, title: useLabels()[label] }
}
