/*
 * Builds the drawer's entries for a role as an ordered list of link, icon and title. One table
 * describes the screens, and lists of paths for the roles pick from it and set the order.
 * `drawerItems` joins a role's main list with its folded one, and both pass through `itemsOf`,
 * which drops what the venue's channels rule out and looks up the titles. The channels are read
 * during the call, so a list that was already returned doesn't follow a later change.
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

interface DrawerItem {
  to: string
  icon: string
  title: string
  /** Stands in the folded group at the end. */
  more?: boolean
}

/**
 * What stays the same for a screen in whichever list it stands. Without `shown` it depends on no
 * channel.
 */
interface Screen {
  icon: string
  label: LabelKey
  shown?: (channels: VenueChannels) => boolean
}

const tracksStock = (channels: VenueChannels) => channels.stockTrackingEnabled
const hasBuffet = (channels: VenueChannels) => channels.buffetEnabled

/**
 * `satisfies` checks the entries yet keeps the literal paths as keys, so a path in the lists below
 * that has no entry here doesn't compile.
 */
const screens = {
  '/admin/reservations': {
    icon: mdiCalendarClockOutline,
    label: 'RESERVATIONS_TITLE',
    shown: reservationsOn,
  },
  '/availability': { icon: mdiCounter, label: 'NAV_AVAILABILITY', shown: tracksStock },
  '/buffet': { icon: mdiSilverwareForkKnife, label: 'NAV_BUFFET', shown: hasBuffet },
  '/courier': { icon: mdiMoped, label: 'COURIER_BOARD' },
  '/desk': { icon: mdiViewDashboardOutline, label: 'DESK_TITLE' },
  '/history': { icon: mdiHistory, label: 'HISTORY_TITLE' },
  '/manager': { icon: mdiMonitorDashboard, label: 'OPS_TITLE' },
  '/me': { icon: mdiCalendarAccountOutline, label: 'ME_TITLE' },
  '/orders': { icon: mdiClipboardArrowRightOutline, label: 'NAV_ORDERS', shown: tracksStock },
  '/owner': { icon: mdiStorefrontOutline, label: 'MANAGE_VENUE' },
  '/prep': { icon: mdiPotSteamOutline, label: 'NAV_PREP' },
  '/prep?stock=1': { icon: mdiFridgeOutline, label: 'NAV_PREP_STOCK' },
  '/products': { icon: mdiPackageVariantClosed, label: 'NAV_PRODUCTS', shown: tracksStock },
  '/purchases': { icon: mdiBasketCheckOutline, label: 'SUPPLY_GROUP_PURCHASES' },
  '/receipts': { icon: mdiReceiptTextOutline, label: 'FISCAL_PANEL_TITLE' },
  '/recipes': { icon: mdiBookOpenVariantOutline, label: 'NAV_RECIPES' },
  '/schedule': { icon: mdiCalendarClockOutline, label: 'SCHED_TITLE' },
  '/shopping': { icon: mdiCartOutline, label: 'NAV_SHOPPING', shown: tracksStock },
  '/stocktake': { icon: mdiClipboardListOutline, label: 'NAV_STOCKTAKE', shown: tracksStock },
  '/supplies': { icon: mdiTrayArrowDown, label: 'NAV_SUPPLIES' },
  '/supply': { icon: mdiDolly, label: 'PANEL_SUPPLY' },
  '/worktime': { icon: mdiClockOutline, label: 'NAV_WORKTIME' },
  '/writeoffs': { icon: mdiDeleteAlertOutline, label: 'NAV_WRITEOFFS' },
} satisfies Record<string, Screen>

type Route = keyof typeof screens

/**
 * Shared by owner and manager: a change of order here moves the entry for both. The owner has
 * '/owner' in front.
 */
const inTheOffice: Route[] = [
  '/manager',
  '/desk',
  '/admin/reservations',
  '/writeoffs',
  '/supplies',
  '/worktime',
  '/me',
  '/schedule',
]

/**
 * Kitchen and bar share this one; they differ only in what is folded away.
 */
const atAStation: Route[] = [
  '/desk',
  '/availability',
  '/recipes',
  '/prep',
  '/prep?stock=1',
  '/writeoffs',
  '/worktime',
  '/me',
]

/** Each role's list, in its order. */
const lists: Record<VenueRole, Route[]> = {
  owner: ['/owner', ...inTheOffice],
  manager: inTheOffice,
  kitchen: atAStation,
  bar: atAStation,
  waiter: [
    '/desk',
    '/writeoffs',
    '/supplies',
    '/history',
    '/receipts',
    '/admin/reservations',
    '/worktime',
    '/me',
  ],
  supply: [
    '/supply',
    '/admin/reservations',
    '/buffet',
    '/shopping',
    '/products',
    '/orders',
    '/stocktake',
    '/writeoffs',
    '/supplies',
    '/worktime',
    '/me',
    '/availability',
  ],
  courier: ['/courier', '/admin/reservations', '/writeoffs', '/worktime', '/me'],
}

/** What the stations need less often, folded away at the end. */
const moreLists: Partial<Record<VenueRole, Route[]>> = {
  kitchen: ['/purchases', '/buffet', '/supplies', '/history', '/admin/reservations'],
  bar: ['/buffet', '/supplies', '/history', '/receipts', '/admin/reservations'],
}

const withoutRole: Route[] = ['/writeoffs', '/worktime', '/me']

/** The drawer's list for somebody with this role and these extra roles. */
export function drawerItems(
  role: VenueRole | null,
  extraRoles: readonly VenueRole[] = [],
): DrawerItem[] {
  const main = role ? lists[role] : withoutRole
  // The supply role's own list already begins with '/supply', which must not appear twice. A
  // waiter who helps with supply gets '/supply', then '/desk' and the rest.
  const helpsWithSupply = extraRoles.includes('supply') && role !== 'supply'
  // Folded entries come last, as marked copies. Without a role, or for a role that folds nothing
  // away, this part is empty.
  return [
    ...itemsOf(helpsWithSupply ? ['/supply', ...main] : main),
    ...itemsOf((role && moreLists[role]) ?? []).map((item) => ({ ...item, more: true })),
  ]
}

function itemsOf(routes: Route[]): DrawerItem[] {
  const labels = useLabels()
  // An object returned to `flatMap` stays one item and an empty array leaves none, so the others
  // keep their order. With reservations off, the courier's five paths give four items.
  return routes.flatMap((to) => {
    // The annotation is needed to read `shown`: entries that leave it out have no such property in
    // their literal types.
    const { icon, label, shown }: Screen = screens[to]
    return !shown || shown(venueChannels.value) ? { to, icon, title: labels[label] } : []
  })
}
