/*
 * Lists the dishes' fiscal codes, and corrects the availability, price or fiscal code of a single
 * dish. A correction is built completely before changeItem gets it, so a number that is already
 * taken refuses the request before any field is written.
 */
import { Refusal, staff, type Endpoint } from '../../server/endpoint.ts'
import { numberOf } from '../../server/inputs.ts'
import { nextEdit } from '../../server/staleEdit.ts'
import type { Venue } from '../../server/world.ts'
import { management } from '../../venue/rights.ts'
import { allItems, changeItem, findItem, menuOf } from '../menu.ts'
import { menuChanged } from '../menuChanges.ts'
import type { MenuItem } from '../records.ts'

/** The separate till knows each number once. An empty text takes the number away. */
function fiscalCodeFor(venue: Venue, item: MenuItem, value: unknown): string | null {
  // Anything but text counts as empty and clears the code; " 12 " is compared and kept as "12".
  const code = typeof value === 'string' ? value.trim() : ''
  // The dish itself is left out, so sending its present code again is no duplicate.
  const isTaken = allItems(venue).some((one) => one.id !== item.id && one.fiscalCode === code)
  if (code && isTaken) throw new Refusal(409, 'PLU_DUPLICATE')
  return code || null
}

interface Adjustment {
  isAvailable?: unknown
  price?: unknown
  fiscalCode?: unknown
}

/** What managers correct during the day, one field at a time. */
export const adjustingEndpoints: Endpoint[] = [
  staff('GET', '/menu/fiscal-codes', ({ venue }) =>
    menuOf(venue).map(({ id, name, items }) => ({
      id,
      name,
      items: items.map((item) => ({
        id: item.id,
        name: item.name,
        fiscalCode: item.fiscalCode,
      })),
    })),
  ),

  management<Adjustment>('PATCH', '/menu/items/:id/adjust', (call) => {
    const { venue, user, params, body } = call
    const item = findItem(venue, params.id)
    const { isAvailable, price, fiscalCode } = body
    // A field left out stays as it is, while a null fiscal code clears it. Only a literal true
    // makes a dish available; 1 or "true" makes it unavailable.
    changeItem(venue, item.id, {
      ...nextEdit(item, user),
      ...(isAvailable !== undefined && { isAvailable: isAvailable === true }),
      ...(price !== undefined && { price: numberOf(price, 0) }),
      ...(fiscalCode !== undefined && { fiscalCode: fiscalCodeFor(venue, item, fiscalCode) }),
    })
    menuChanged(call)
  }),
]
