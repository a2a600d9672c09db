/*
 * Tests what sales, a delivery and a deleted card do to the stock, by calling the endpoints as a
 * signed-in manager. Each test begins with evening, which supplies the helpers: sell carries a
 * counter sale from its quote to the collected order, and takenBy compares the cards before and
 * after a piece of work. The quantities checked are those that GET /products reports.
 */
import { expect, test } from 'vitest'
import type { CounterSaleReply } from '../../src/takeout/counter/records.ts'
import type { Quote } from '../../src/ordering/records.ts'
import type { StockProduct } from '../../src/stock/records.ts'
import { openBrowser } from '../server/testBrowser.ts'

async function evening() {
  const manager = openBrowser()
  await manager.signIn('manager')
  const { call } = manager
  const stock = async () => {
    const { data } = await call<StockProduct[]>('GET /products')
    return new Map(data.map(({ name, quantity }) => [name, quantity]))
  }
  /** What a piece of work took off the cards, by their names. */
  const takenBy = async (work: () => Promise<unknown>) => {
    const before = await stock()
    await work()
    const after = await stock()
    // A card missing afterwards counts as 0, and a gain would show as a negative number.
    const taken = [...before].map(([name, had]) => [name, had - (after.get(name) ?? 0)] as const)
    // Subtracting fractions leaves tiny remainders, so the differences are rounded to three
    // decimals first; only then can the filter drop untouched cards as exact zeros.
    return Object.fromEntries(
      taken.map(([name, qty]) => [name, Math.round(qty * 1000) / 1000]).filter(([, qty]) => qty),
    ) as Record<string, number>
  }
  const sell = async (
    menuItemId: string,
    qty: number,
    serveMode: 'here' | 'togo' = 'here',
    optionIds: string[] = [],
  ) => {
    const order = { lines: [{ menuItemId, qty, optionIds }], serveMode }
    const { total: expectedTotal } = (await call<Quote>('POST /counter/quote', order)).data
    const sale = { ...order, expectedTotal, paidMethod: 'cash' }
    const { sessionId } = (await call<CounterSaleReply>('POST /counter/sale', sale)).data
    await call(`PATCH /station/sessions/${sessionId}/ready?kind=bar`)
    await call(`PATCH /station/sessions/${sessionId}/ready?kind=kitchen`)
    return (await call(`PATCH /takeout/${sessionId}/status`, { status: 'collected' })).error
  }
  return { manager, call, stock, takenBy, sell }
}

test('a hundred small measures take as much as one large one', async () => {
  const { takenBy, sell } = await evening()
  const taken = await takenBy(async () => {
    for (let beer = 0; beer < 30; beer++) await sell('piwo-jasne-z-beczki', 1, 'here')
  })
  // Thirty beers take half a keg, 1/60 each. Were every sale rounded to three decimals, 30 times
  // 0.017 would come to 0.51 and fail here.
  expect(taken).toEqual({ 'Piwo jasne keg': 0.5 })
})

test('what is taken away leaves in its boxes and one bag', async () => {
  const { takenBy, sell } = await evening()
  // These amounts are for two portions. Taken away, the same food leaves with one box for each
  // portion but a single bag for the order.
  const dish = { 'Seler korzeniowy': 0.44, 'Orzechy włoskie': 0.05, Panierka: 0.06, Chrzan: 0.02 }
  expect(await takenBy(() => sell('kotlet-z-selera', 2, 'here'))).toEqual(dish)
  expect(await takenBy(() => sell('kotlet-z-selera', 2, 'togo'))).toEqual({
    ...dish,
    'Pojemnik obiadowy': 2,
    'Torba papierowa': 1,
  })
})

test('a bottle is five glasses, and a larger pizza has more on it', async () => {
  const { takenBy, sell } = await evening()
  const bottle = ['riesling-ile-butelka-750-ml']
  expect(await takenBy(() => sell('riesling', 2, 'here', bottle))).toEqual({
    'Riesling półwytrawny': 2,
  })
  const large = ['margherita-rozmiar-45-cm', 'pizza-na-wierzch-mozzarella']
  expect(await takenBy(() => sell('margherita', 1, 'here', large))).toMatchObject({
    Mozzarella: 0.297,
  })
})

test('what was sold beyond the stock is made good by the next delivery', async () => {
  const { call, stock } = await evening()
  const { data: cards } = await call<StockProduct[]>('GET /products')
  const id = cards.find(({ name }) => name === 'Połówka kaczki')?.id
  await call(`PATCH /products/${id}`, { quantity: 0 })
  // An order from outside is taken whatever the stock says.
  const order = { provider: 'glovo', externalId: 'G-2', lines: [{ menuItemId: duck, qty: 3 }] }
  const { sessionId } = (await call<{ sessionId: string }>('POST /takeout/external', order)).data
  await call(`PATCH /station/sessions/${sessionId}/ready?kind=kitchen`)
  await call(`PATCH /takeout/${sessionId}/status`, { status: 'collected' })
  expect((await stock()).get('Połówka kaczki')).toBe(-3)
  const disagreeing = async () => {
    const { data } = await call<{ name: string }[]>('GET /products/drift')
    return data.map(({ name }) => name)
  }
  // The same single name before and after the delivery shows that neither the overselling nor the
  // intake makes the duck's card drift.
  expect(await disagreeing()).toEqual(['Płyn do blatów'])

  const line = { name: 'Kaczki', qty: 8, unit: 'szt', unitPrice: 24.99, total: null, productId: id }
  await call('POST /market-intake', { kind: 'receipt', lines: [line], confirmWarnings: true })
  // The delivery first fills the debt: -3 + 8 = 5.
  expect((await stock()).get('Połówka kaczki')).toBe(5)
  expect(await disagreeing()).toEqual(['Płyn do blatów'])
})

/**
 * It may stand below the test that uses it, since vitest runs the test bodies only after the
 * module has been evaluated.
 */
const duck = 'kaczka-z-jablkami'

test('nobody saves a card that a colleague has taken off the lists', async () => {
  const { call } = await evening()
  const { data } = await call<StockProduct[]>('GET /products')
  const card = data.find(({ name }) => name === 'Masło')
  const path = `/products/${card?.id}`
  await call(`DELETE ${path}?confirm=true`)
  // The version was read before the deletion, as on a screen that was already open. The edit is
  // answered with NOT_FOUND and does not bring the card back.
  const edit = { notes: 'Na dole', editVersion: card?.editVersion }
  expect((await call(`PATCH ${path}`, edit)).error).toBe('NOT_FOUND')
})
