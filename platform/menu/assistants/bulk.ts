/*
 * Proposes tax codes and preparation marks for the whole menu at once, judging by the names of the
 * dishes and by whether they are alcohol. Both functions only read the menu and return proposals
 * with a short note.
 */
import type { BulkPrepProposal, BulkVatProposal } from '../../../src/menu/bulk/records.ts'
import { defaultVatGroup, highestVatCode } from '../../../src/menu/vatRates.ts'
import { idOf } from '../../seed/idOf.ts'
import type { Endpoint } from '../../server/endpoint.ts'
import type { Venue } from '../../server/world.ts'
import { owners } from '../../venue/rights.ts'
import { allItems, menuOf } from '../menu.ts'
import { vatRates } from '../vatRates.ts'

/** Fizzy drinks are taxed in full, unlike juice and food. */
const fizzy = /cola|tonik|oranzad|energet/
/**
 * Written without Polish letters, as it is tested on what idOf makes of a name.
 */
const fromThePot = /zup|zurek|rosol|krem|barszcz|chlodnik|flaki|bigos|gulasz/

function proposeVat(venue: Venue): BulkVatProposal {
  const full = highestVatCode(vatRates)
  const food = defaultVatGroup(vatRates)
  const groups = menuOf(venue).map(({ id, items }) => {
    // The length is checked because every() is true for an empty list, and an empty category would
    // pass for alcohol.
    const isAlcohol = items.length > 0 && items.every((item) => item.isAlcohol)
    // Matters in mixed categories only: a cola among juices is an exception at the full rate while
    // the category keeps the food rate.
    const taxedInFull = items.filter((item) => item.isAlcohol || fizzy.test(idOf(item.name)))
    return {
      categoryId: id,
      vatCode: isAlcohol ? full : food,
      exceptions: isAlcohol ? [] : taxedInFull.map((item) => ({ itemId: item.id, vatCode: full })),
    }
  })
  return { groups, note: 'Alkohol i napoje gazowane: stawka podstawowa, reszta jak jedzenie.' }
}

function proposePrep(venue: Venue): BulkPrepProposal {
  // Anything with a productId is resold, not cooked, whatever its name.
  const cooked = allItems(venue).filter(({ name, productId }) => {
    return !productId && fromThePot.test(idOf(name))
  })
  return { prep: cooked.map(({ id }) => ({ itemId: id })), note: 'Zupy i potrawy duszone.' }
}

export const bulkAssistantEndpoints: Endpoint[] = [
  owners('POST', '/menu/bulk/ai/vat', ({ venue }) => proposeVat(venue)),

  owners('POST', '/menu/bulk/ai/prep', ({ venue }) => proposePrep(venue)),
]
