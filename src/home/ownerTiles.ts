/*
 * Builds the owner's two blocks of tiles, one for running the venue and one for configuring it.
 * Both functions list their tiles in the usual order, with `false` in place of what the venue has
 * no use for, and `present` takes those entries out. They depend on nothing but their arguments,
 * so a page can call them again whenever labels or settings change.
 */
import {
  mdiAccountGroupOutline,
  mdiBookOpenVariant,
  mdiCalendarCheckOutline,
  mdiCardAccountDetailsStarOutline,
  mdiCashMultiple,
  mdiChartBoxOutline,
  mdiClipboardCheckOutline,
  mdiClipboardMultipleOutline,
  mdiClockOutline,
  mdiFlagCheckered,
  mdiFloorPlan,
  mdiFormatListChecks,
  mdiInformationOutline,
  mdiPrinterPos,
  mdiQrcode,
  mdiQrcodeScan,
  mdiSaleOutline,
  mdiSilverwareForkKnife,
  mdiStoreOutline,
  mdiTableFurniture,
  mdiTransitConnectionVariant,
} from '@mdi/js'
import type { Labels } from '@/core/i18n/labels'
import { reservationsPossible, tableQrActive, type VenueChannels } from '@/core/session/channels'
import { present, tile, type TileItem } from './tile'

export function ownerManageTiles(labels: Labels, channels: VenueChannels): TileItem[] {
  // The group order needs both a network and stock tracking; if either is off, the chain yields
  // `false` and the tile is left out.
  return present([
    tile('/stats', mdiChartBoxOutline, labels.STATISTICS, labels.OPS_STATS_HINT),
    tile('/owner/costs', mdiCashMultiple, labels.OVERHEAD_TITLE, labels.OVERHEAD_CARD_HINT),
    tile('/owner/menu', mdiSilverwareForkKnife, labels.MENU_TITLE, labels.MENU_CARD_HINT),
    tile('/recipes', mdiBookOpenVariant, labels.NAV_RECIPES, labels.RECIPES_CARD_HINT),
    tile('/owner/promotions', mdiSaleOutline, labels.PROMOS_TITLE, labels.PROMOS_TILE_DESC),
    tile(
      '/owner/loyalty',
      mdiCardAccountDetailsStarOutline,
      labels.LOY_TITLE,
      labels.LOY_CARD_HINT,
    ),
    tile('/admin/staff', mdiAccountGroupOutline, labels.STAFF_TITLE, labels.STAFF_CARD_HINT),
    channels.inNetwork &&
      channels.stockTrackingEnabled &&
      tile('/owner/group-order', mdiClipboardMultipleOutline, labels.GO_TITLE, labels.GO_SUBTITLE),
  ])
}

/**
 * With `hideStart` false the list begins with '/owner/start' and '/owner/setup'; with true both go
 * and '/owner/venue' comes first.
 */
export function ownerConfigTiles(
  labels: Labels,
  channels: VenueChannels,
  /** The venue is set up: what leads up to its opening is done. */
  hideStart = false,
): TileItem[] {
  // Either '/owner/qr' or '/owner/poster' is present, never both: a venue with 'static' table
  // codes gets the first, one without active codes the second. The floor plan asks just whether
  // there are tables, so it can stand beside the poster. Reservation settings ask whether
  // reservations are possible, not whether they are on, so they stay within reach while
  // reservations are switched off.
  return present([
    !hideStart &&
      tile('/owner/start', mdiFlagCheckered, labels.START_TITLE, labels.START_CARD_HINT),
    !hideStart &&
      tile('/owner/setup', mdiClipboardCheckOutline, labels.SETUP_TITLE, labels.SETUP_CARD_HINT),
    tile('/owner/venue', mdiStoreOutline, labels.PLACE_TITLE, labels.PLACE_SUBTITLE),
    tile('/owner/settings', mdiTransitConnectionVariant, labels.SALES_TITLE, labels.SALES_SUBTITLE),
    tile('/owner/payments', mdiCashMultiple, labels.PAY_PAGE_TITLE, labels.PAY_CARD_HINT),
    tile('/owner/hours', mdiClockOutline, labels.HOURS_TITLE, labels.HOURS_CARD_HINT),
    reservationsPossible(channels) &&
      tile(
        '/owner/reservations',
        mdiCalendarCheckOutline,
        labels.RES_SETTINGS_TITLE,
        labels.RES_SETTINGS_CARD_HINT,
      ),
    tile('/owner/menu-bulk', mdiFormatListChecks, labels.MBULK_TITLE, labels.MBULK_CARD_HINT),
    tile('/owner/guest-info', mdiInformationOutline, labels.GI_TITLE, labels.GI_CARD_HINT),
    tile('/admin/structure', mdiFloorPlan, labels.STRUCTURE_TITLE, labels.STRUCTURE_CARD_HINT),
    channels.tableQrMode !== 'no_tables' &&
      tile('/admin/floor', mdiTableFurniture, labels.FLOOR_MAP_TITLE, labels.FLOOR_CARD_HINT),
    tableQrActive(channels)
      ? tile('/owner/qr', mdiQrcode, labels.QR_HUB_TITLE, labels.QR_HUB_HINT)
      : tile('/owner/poster', mdiQrcodeScan, labels.POSTER_TITLE, labels.POSTER_CARD_HINT),
    tile('/owner/hardware', mdiPrinterPos, labels.HW_TITLE, labels.HW_CARD_HINT),
  ])
}
