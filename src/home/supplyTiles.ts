/*
 * Builds the supply panel as groups of tiles: ordering, purchases and stock. Each group gets its
 * tiles from a function of its own, and groups left empty are dropped at the end. Stock tracking
 * decides the most here, as the purchase tiles alone take no notice of the venue's settings.
 */
import {
  mdiAccountCowboyHatOutline,
  mdiBasketCheckOutline,
  mdiCameraDocument,
  mdiCartOutline,
  mdiClipboardArrowDownOutline,
  mdiClipboardListOutline,
  mdiCounter,
  mdiFileDocumentMultipleOutline,
  mdiFileSign,
  mdiPackageVariantClosed,
  mdiReceiptTextOutline,
  mdiTagSearchOutline,
  mdiTruckDeliveryOutline,
  mdiTruckOutline,
  mdiWarehouse,
} from '@mdi/js'
import type { Labels } from '@/core/i18n/labels'
import type { VenueChannels } from '@/core/session/channels'
import { present, tile, tileBlock, type TileGroup, type TileItem } from './tile'

export function supplyTileGroups(labels: Labels, channels: VenueChannels): TileGroup[] {
  // `block` is the key under which a group's arrangement is saved, so it must stay the same even
  // if the heading changes.
  const groups: TileGroup[] = [
    {
      heading: labels.SUPPLY_GROUP_ORDERING,
      block: tileBlock.supplyOrdering,
      tiles: orderingTiles(labels, channels),
    },
    {
      heading: labels.SUPPLY_GROUP_PURCHASES,
      block: tileBlock.supplyPurchases,
      tiles: supplyPurchaseTiles(labels),
    },
    {
      heading: labels.SUPPLY_GROUP_OTHER,
      block: tileBlock.supplyStock,
      tiles: stockTiles(labels, channels),
    },
  ]
  // Without stock tracking the third group has no tiles, and its heading would stand above
  // nothing; two groups remain.
  return groups.filter(({ tiles }) => tiles.length)
}

function orderingTiles(labels: Labels, { stockTrackingEnabled }: VenueChannels): TileItem[] {
  // Suppliers are the one tile here that doesn't need stock tracking, so this group is never
  // empty.
  return present([
    stockTrackingEnabled &&
      tile('/shopping', mdiCartOutline, labels.NAV_SHOPPING, labels.SHOPPING_SUBTITLE),
    stockTrackingEnabled &&
      tile('/orders', mdiClipboardArrowDownOutline, labels.NAV_ORDERS, labels.ORDER_SUBTITLE),
    tile('/owner/suppliers', mdiTruckOutline, labels.SUPPLIER_TITLE, labels.SUPPLIER_CARD_HINT),
    stockTrackingEnabled &&
      tile('/owner/promo', mdiTagSearchOutline, labels.PROMO_TITLE, labels.PROMO_CARD_HINT),
  ])
}

/** The ways in which goods come in. */
export function supplyPurchaseTiles(labels: Labels): TileItem[] {
  // Five tiles open the same page and differ by `mode` alone. The whole address, query included,
  // tells them apart in a saved order, so each must stay unique.
  return [
    tile(
      '/market-intake?mode=invoice',
      mdiFileDocumentMultipleOutline,
      labels.KSEF_QR_TITLE,
      labels.KSEF_QR_SUBTITLE,
    ),
    tile(
      '/market-intake?mode=wz',
      mdiCameraDocument,
      labels.WZ_INTAKE_TITLE,
      labels.WZ_INTAKE_SUBTITLE,
    ),
    tile(
      '/market-intake?mode=receipt',
      mdiReceiptTextOutline,
      labels.RECEIPT_INTAKE_TITLE,
      labels.RECEIPT_INTAKE_SUBTITLE,
    ),
    tile('/market-intake', mdiBasketCheckOutline, labels.MARKET_TITLE, labels.MARKET_SUBTITLE),
    tile(
      '/market-intake?mode=rr',
      mdiFileSign,
      labels.RR_INVOICE_TITLE,
      labels.RR_INVOICE_SUBTITLE,
    ),
    tile('/farmers', mdiAccountCowboyHatOutline, labels.FARMERS_TITLE, labels.FARMERS_SUBTITLE),
  ]
}

function stockTiles(labels: Labels, channels: VenueChannels): TileItem[] {
  // Leaving early also rules out transfers: a venue in a network but without stock tracking gets
  // no '/stock-transfers'.
  if (!channels.stockTrackingEnabled) return []
  return present([
    tile('/products', mdiPackageVariantClosed, labels.NAV_PRODUCTS, labels.PRODUCTS_SUBTITLE),
    tile('/availability', mdiCounter, labels.NAV_AVAILABILITY, labels.AVAIL_SUBTITLE),
    tile('/stocktake', mdiClipboardListOutline, labels.NAV_STOCKTAKE, labels.STOCKTAKE_SUBTITLE),
    channels.inNetwork &&
      tile(
        '/stock-transfers',
        mdiTruckDeliveryOutline,
        labels.TRANSFER_TITLE,
        labels.TRANSFER_SUBTITLE,
      ),
    tile('/warehouses', mdiWarehouse, labels.WH_NAV, labels.WH_SUBTITLE),
  ])
}
