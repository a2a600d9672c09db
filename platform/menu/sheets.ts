/*
 * Prepares the data for two printed sheets, one with the parameters of dishes and one with their
 * questions. Both walk the venue's menu by category and reduce it to plain names and values, so
 * that a sheet needs no ids. Where a dish can follow its category, the value in force is printed
 * together with a flag telling whether it is the dish's own.
 */
import type { OptionGroup } from '../../src/menu/editor/records.ts'
import { alcoholChannelLocked, itemChannelOn } from '../../src/menu/salesChannels.ts'
import type {
  MenuPrintGroup,
  MenuPrintItem,
  MenuPrintOptions,
  MenuPrintParameters,
} from '../../src/menu/sheets/records.ts'
import { stationsOf } from '../floor/stations.ts'
import { dishRecipesOf } from '../recipes/recipes.ts'
import type { Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { cardsOf } from '../stock/cards.ts'
import { channelsOf } from '../venue/channels.ts'
import { management } from '../venue/rights.ts'
import { menuOf, type Dish } from './menu.ts'
import { hasPhoto } from './photos.ts'
import type { MenuCategory } from './records.ts'

/**
 * Settles what holds for a dish: its own VAT code wins, and null falls back to the category. A
 * dish with null in a category with 'B' prints 'B' with vatOwn false; a dish with 'B' of its own
 * prints the same code with vatOwn true.
 */
function printedItem(venue: Venue, { category, item }: Dish): MenuPrintItem {
  const { channelOverrides, isAlcohol } = item
  // The lock beats both the dish's override and the category's channels. It also counts as the
  // dish's own setting, since it comes from the dish being alcohol and not from its category.
  const isLocked = alcoholChannelLocked(isAlcohol, 'takeout')
  return {
    name: item.name,
    resale: item.productId !== null,
    shortName: item.shortName || null,
    price: item.price,
    vatCode: item.vatCode ?? category.vatCode,
    vatOwn: item.vatCode !== null,
    station: stationsOf(venue).find(({ id }) => id === item.prepStationId)?.name ?? null,
    prepTimeMinutes: item.prepTimeMinutes,
    batch: item.prepMode === 'batch',
    stockMonitored: item.stockMonitored,
    available: item.isAvailable,
    takeout: !isLocked && itemChannelOn(channelOverrides, category.channelsOff, 'takeout'),
    takeoutOwn: isLocked || channelOverrides?.takeout !== undefined,
    excludeFromPromotions: item.excludeFromPromotions,
    minOrderQty: item.minOrderQty,
    fiscalCode: item.fiscalCode,
    // A bottle takes itself from the store, and a set what its dishes take.
    hasRecipe:
      item.productId !== null ||
      item.isSet ||
      Boolean(dishRecipesOf(venue).get(item.id)?.lines.length),
    hasPhoto: hasPhoto(item),
    allergens: item.allergens ?? [],
  }
}

/**
 * Prints the first packaging alone, with the name from its stock card. An empty list or a product
 * without a card gives null.
 */
function firstPackaging(venue: Venue, { packaging: [first] }: MenuCategory) {
  const name = cardsOf(venue).get(first?.productId ?? '')?.name
  return first && name ? { name, qty: first.qty } : null
}

/**
 * Serves questions of categories and of dishes alike. Settings that a group leaves out become
 * false or null, and isSet marks an answer that is itself a dish, such as a course of a set menu.
 */
function printedGroup({ name, required, maxSelect, options }: OptionGroup): MenuPrintGroup {
  return {
    name,
    required: required ?? false,
    maxSelect: maxSelect ?? null,
    options: options.map((option) => ({
      name: option.name,
      priceDelta: option.priceDelta,
      factor: null,
      isDefault: option.isDefault,
      isActive: option.isActive,
      isSet: Boolean(option.menuItemRefId),
    })),
  }
}

export const sheetEndpoints: Endpoint[] = [
  management('GET', '/menu/print/parameters', (call): MenuPrintParameters => {
    const { venue } = call
    // Takeout is told on three levels: this switch for the venue, one for each category and one
    // for each dish. The dish's value doesn't take the venue's switch into account.
    const { takeoutEnabled, fiscalMode } = channelsOf(venue)
    return {
      venueName: venue.name,
      takeoutEnabled,
      pluMode: fiscalMode === 'plu',
      categories: menuOf(venue).map((category) => ({
        name: category.name,
        vatCode: category.vatCode,
        takeoutEnabled: !category.channelsOff.includes('takeout'),
        portionsEnabled: category.portionsEnabled,
        packaging: firstPackaging(venue, category),
        items: category.items.map((item) => printedItem(venue, { category, item })),
      })),
    }
  }),

  management('GET', '/menu/print/options', ({ venue }): MenuPrintOptions => {
    // A dish lands under items when it has questions of its own, and under without when neither it
    // nor its category has any. One that merely shares its category's questions is in neither
    // list, as shared already covers it.
    const menu = menuOf(venue)
    return {
      venueName: venue.name,
      categories: menu.map(({ name, optionGroups, items }) => ({
        name,
        shared: optionGroups.map(printedGroup),
        items: items
          .filter((item) => item.optionGroups.length)
          .map((item) => ({ name: item.name, groups: item.optionGroups.map(printedGroup) })),
      })),
      without: menu
        .filter(({ optionGroups }) => optionGroups.length === 0)
        .flatMap(({ name: category, items }) =>
          items
            .filter(({ optionGroups }) => optionGroups.length === 0)
            .map(({ name }) => ({ name, category })),
        ),
    }
  }),
]
