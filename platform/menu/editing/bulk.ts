/*
 * Serves the table of the bulk editor and saves a patch made in it. saveAll works out a changed
 * copy of the whole menu, a category's answer first and a dish's own on top, checks the fiscal
 * codes of the result, and only then puts it in place of the old menu. The PATCH route replies
 * with the same data as the GET route, read after saving.
 */
import type {
  BulkDimension,
  BulkGroupChange,
  MenuBulkData,
  MenuBulkPatch,
} from '../../../src/menu/bulk/records.ts'
import { withCategoryAnswer, withOwnAnswer } from '../../../src/menu/bulk/answerRules.ts'
import { highestVatCode } from '../../../src/menu/vatRates.ts'
import { stationsOf } from '../../floor/stations.ts'
import { Refusal, type Endpoint } from '../../server/endpoint.ts'
import { nextEdit } from '../../server/staleEdit.ts'
import { without } from '../../server/without.ts'
import type { User, Venue } from '../../server/world.ts'
import { channelsOf } from '../../venue/channels.ts'
import { owners } from '../../venue/rights.ts'
import { menuOf } from '../menu.ts'
import { menuChanged } from '../menuChanges.ts'
import { hasPhoto } from '../photos.ts'
import type { MenuCategory, MenuItem } from '../records.ts'
import { vatRates } from '../vatRates.ts'

const basicVat = highestVatCode(vatRates)

function bulkData(venue: Venue): MenuBulkData {
  const { salesChannels, fiscalMode } = channelsOf(venue)
  // The order of the pushes is the order in the reply. With one sales channel and no "plu" mode it
  // is vat, station, prep, time, alcohol, photo.
  const dimensions: BulkDimension[] = ['vat', 'station', 'prep', 'time']
  if (salesChannels.length > 1) dimensions.push('channels')
  dimensions.push('alcohol')
  if (fiscalMode === 'plu') dimensions.push('plu')
  dimensions.push('photo')
  return {
    dimensions,
    categories: menuOf(venue).map(({ id, name, vatCode, channelsOff, items }) => ({
      id,
      name,
      vatCode,
      channelsOff,
      items: items.map((item) => ({
        id: item.id,
        name: item.name,
        vatCode: item.vatCode,
        prepStationId: item.prepStationId,
        prepTimeMinutes: item.prepTimeMinutes,
        prepMode: item.prepMode,
        isAlcohol: item.isAlcohol,
        channelOverrides: item.channelOverrides,
        fiscalCode: item.fiscalCode,
        hasPhoto: hasPhoto(item),
        isResale: item.productId !== null,
      })),
    })),
    vatOptions: vatRates,
    stations: stationsOf(venue).map(({ id, name }) => ({ id, name })),
    basicVat,
    salesChannels,
  }
}

/** One answer for the whole category. Alcohol has the highest rate whatever that says. */
function answerForAll(category: MenuCategory, change: BulkGroupChange): MenuCategory {
  // Only undefined falls back to the category's present value, so an empty list of channels is
  // kept as an answer.
  const { vatCode = category.vatCode, channelsOff = category.channelsOff } = change
  const items = category.items.map((item): MenuItem => {
    // This gets the category as it was before the change; the new rate and channels are put on it
    // only at the end.
    const next = withCategoryAnswer(item, item.productId !== null, category, change, basicVat)
    return change.vatCode !== undefined && next.isAlcohol ? { ...next, vatCode: basicVat } : next
  })
  return { ...category, vatCode, channelsOff, items }
}

/** The answers for categories first, then their exceptions; all of them or none. */
function saveAll(venue: Venue, { groups = [], items = [] }: Partial<MenuBulkPatch>, user: User) {
  const menu = menuOf(venue)
  const changed = menu.map((category) => {
    // The first entry for a category counts, and so does the first for a dish below. Ids that
    // match nothing change nothing.
    const group = groups.find(({ categoryId }) => categoryId === category.id)
    const answered = group ? answerForAll(category, group) : category
    const dishes = answered.items.map((item) => {
      const change = items.find(({ itemId }) => itemId === item.id)
      const next = change ? withOwnAnswer(item, without(change, 'itemId'), basicVat) : item
      // Every dish of an answered category gets a new edit, even if its values come out the same.
      // The others keep their object untouched.
      return group || change ? { ...next, ...nextEdit(item, user) } : item
    })
    return { ...answered, items: dishes }
  })
  // Dishes without a code drop out, and the result is checked instead of the single changes. So
  // two dishes may swap codes in one patch, while 1, 2, 1 gives a set of two for three codes and
  // is refused.
  const codes = changed.flatMap((category) => category.items.flatMap((one) => one.fiscalCode ?? []))
  if (new Set(codes).size < codes.length) throw new Refusal(409, 'PLU_DUPLICATE')
  // Replaces the contents and keeps the array, so whoever holds this menu array sees the new
  // categories.
  menu.splice(0, Infinity, ...changed)
}

export const bulkEndpoints: Endpoint[] = [
  owners('GET', '/menu/bulk', ({ venue }) => bulkData(venue)),

  owners<Partial<MenuBulkPatch>>('PATCH', '/menu/bulk', (call) => {
    saveAll(call.venue, call.body, call.user)
    menuChanged(call)
    return bulkData(call.venue)
  }),
]
