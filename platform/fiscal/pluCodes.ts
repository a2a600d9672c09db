import { menuOf } from '../menu/menu.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'

/** Under which number the separate till knows each dish. The newest ones it doesn't know yet. */
export const pluCodesOf = stateOf((venue: Venue) => {
  const dishes = menuOf(venue).flatMap(({ items }) => items)
  return new Map(
    dishes.map(({ id }, index) => [id, index % 8 === 7 ? null : String(index + 1)] as const),
  )
})

export const pluCodeEndpoints: Endpoint[] = [
  staff('GET', '/menu/fiscal-codes', ({ venue }) => {
    const codes = pluCodesOf(venue)
    return menuOf(venue).map(({ id, name, items }) => ({
      id,
      name,
      items: items.map((item) => ({
        id: item.id,
        name: item.name,
        fiscalCode: codes.get(item.id) ?? null,
      })),
    }))
  }),
]
