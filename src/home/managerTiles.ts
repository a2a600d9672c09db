/*
 * Builds the manager's tiles in their usual order from the labels and the venue's channel
 * settings. An entry is either a finished tile or, where a setting rules it out, `false`, and
 * `present` drops the latter before the list is returned. Addresses matter beyond navigation:
 * arrangements are saved by them, so a tile whose address changes loses its saved place and goes
 * behind the arranged ones.
 */
import {
  mdiAccountClockOutline,
  mdiBasketUnfill,
  mdiBookClockOutline,
  mdiCalendarClock,
  mdiCalendarClockOutline,
  mdiCashRegister,
  mdiChartBoxOutline,
  mdiClipboardCheckOutline,
  mdiFileChartOutline,
  mdiFileDocumentArrowRightOutline,
  mdiMonitorDashboard,
  mdiPartyPopper,
  mdiPotSteamOutline,
  mdiReceiptTextOutline,
  mdiRoomServiceOutline,
  mdiSilverwareForkKnife,
  mdiTextBoxSearchOutline,
  mdiViewDashboardOutline,
} from '@mdi/js'
import type { Labels } from '@/core/i18n/labels'
import { reservationsOn, type VenueChannels } from '@/core/session/channels'
import { present, tile, type TileItem } from './tile'

/**
 * Six tiles hang on a setting: reservations, stock, kitchen, buffet, events and printer reports.
 * Nothing is remembered between calls, so changed settings need a new call.
 */
export function managerTiles(labels: Labels, channels: VenueChannels): TileItem[] {
  // Conditions must yield a real `false`, because `present` compares with `!== false` and would
  // let `undefined` through as a tile. With `hasKitchen: false` the entry for '/prep' drops out
  // and the later ones move up.
  return present([
    tile('/desk', mdiViewDashboardOutline, labels.DESK_TITLE, labels.OPS_DESK_HINT),
    tile('/live', mdiMonitorDashboard, labels.OPS_LIVE, labels.OPS_LIVE_HINT),
    reservationsOn(channels) &&
      tile(
        '/admin/reservations',
        mdiCalendarClock,
        labels.RESERVATIONS_TITLE,
        labels.RESERVATIONS_CARD_HINT,
      ),
    tile('/manager/roster', mdiAccountClockOutline, labels.OPS_ROSTER, labels.OPS_ROSTER_HINT),
    tile('/workday', mdiClipboardCheckOutline, labels.WORKDAY_TITLE, labels.WORKDAY_CARD_HINT),
    tile('/schedule', mdiCalendarClockOutline, labels.SCHED_TITLE, labels.SCHED_CARD_HINT),
    tile('/manager/menu', mdiSilverwareForkKnife, labels.OPS_MENU, labels.OPS_MENU_HINT),
    channels.stockTrackingEnabled &&
      tile('/restock', mdiBasketUnfill, labels.OPS_STOCK, labels.OPS_STOCK_HINT),
    channels.hasKitchen && tile('/prep', mdiPotSteamOutline, labels.NAV_PREP, labels.PREP_SUBTITLE),
    channels.buffetEnabled &&
      tile('/buffet', mdiRoomServiceOutline, labels.NAV_BUFFET, labels.BUFFET_SUBTITLE),
    channels.eventsEnabled &&
      tile('/events', mdiPartyPopper, labels.EVENTS_TITLE, labels.EVENTS_SUBTITLE),
    tile('/journal', mdiBookClockOutline, labels.JOURNAL_TITLE, labels.JOURNAL_SUBTITLE),
    tile(
      '/manager/orders',
      mdiTextBoxSearchOutline,
      labels.ORDER_LOOKUP_TITLE,
      labels.ORDER_LOOKUP_HINT,
    ),
    tile('/stats', mdiChartBoxOutline, labels.STATS_TITLE, labels.OPS_STATS_HINT),
    tile('/cash-report', mdiCashRegister, labels.CASH_REPORT_TITLE, labels.CASH_REPORT_HINT),
    tile(
      '/receipts',
      mdiReceiptTextOutline,
      labels.FISCAL_PANEL_TITLE,
      labels.FISCAL_PANEL_SUBTITLE,
    ),
    channels.drawerAvailable &&
      tile(
        '/manager/printer',
        mdiFileChartOutline,
        labels.PRINTER_REPORTS_TITLE,
        labels.PRINTER_REPORTS_SUBTITLE,
      ),
    tile(
      '/invoices',
      mdiFileDocumentArrowRightOutline,
      labels.KSEF_BROWSE_TITLE,
      labels.INVOICES_SUBTITLE,
    ),
  ])
}
