/*
 * Takes purchase documents through their endpoints and checks what they do to the stock, not just
 * what they reply. A helper signs somebody in and offers a purchase with a ready line, of which a
 * test replaces only what it is about. The tests cover withdrawal, warnings, VAT rates, an invoice
 * used twice and goods passed on to another venue; the reader of free text is called directly,
 * without a server.
 */
import { expect, test } from 'vitest'
import type { PurchaseDocument, PurchaseTransfers } from '../../../src/stock/documents/records.ts'
import type { StockProduct } from '../../../src/stock/records.ts'
import { openBrowser } from '../../server/testBrowser.ts'
import { readPurchases } from './reading.ts'

async function supply() {
  const person = openBrowser()
  await person.signIn('supply')
  const card = async (name: string) =>
    (await person.call<StockProduct[]>('GET /products')).data.find((one) => one.name === name)
  // The first argument overrides fields of the one default line, the second fields of the document
  // around it, such as its kind.
  const buy = (line: object, more: object = {}) =>
    person.call<PurchaseDocument>('POST /market-intake', {
      kind: 'receipt',
      lines: [{ name: 'cebula', qty: 10, unit: 'kg', unitPrice: 3, vatRate: '5%', ...line }],
      ...more,
    })
  return { person, card, buy }
}

test('a document puts its goods on stock, and takes them back while nobody has used them', async () => {
  const { person, card, buy } = await supply()
  const { id: productId, quantity = 0 } = (await card('Cebula')) ?? {}
  const { data: document } = await buy({ productId })
  // 10 kg at 3 zł are 30 gross, and 30 / 1.05 = 28.57 net. Number 2 means that the seed already
  // holds one receipt.
  expect(document).toMatchObject({ number: '2', total: 30, grossTotal: 30, netTotal: 28.57 })
  expect((await card('Cebula'))?.quantity).toBe(quantity + 10)
  await person.call(`DELETE /market-intake/${document.id}`)
  expect((await card('Cebula'))?.quantity).toBe(quantity)

  const { data: second } = await buy({ productId })
  // With 4 left on the card, the new batch of 10 has lost 6, and this is the amount that the
  // refusal names.
  await person.call(`PATCH /products/${productId}`, { quantity: 4 })
  expect(await person.call(`DELETE /market-intake/${second.id}`)).toMatchObject({
    error: 'INTAKE_BATCH_USED',
    data: { consumed: [{ name: 'Cebula', used: 6, unit: 'kg' }] },
  })
})

test('a comma in the wrong place is asked about before anything is booked', async () => {
  const { card, buy } = await supply()
  const { id: productId, quantity } = (await card('Cebula')) ?? {}
  // The warning comes back as an error with the index of the line, so the client can point at the
  // figure in question.
  expect(await buy({ productId, qty: 1000 })).toMatchObject({
    error: 'INTAKE_WARNINGS',
    data: { warnings: [{ kind: 'qty', value: 1000, lineIndex: 0 }] },
  })
  // Asking must come before booking: the stock is still what it was.
  expect((await card('Cebula'))?.quantity).toBe(quantity)
  // The amount is fine here but the price isn't: 2.5 kg at 300 zł come to 750 zł, quoted with a
  // decimal comma.
  expect(await buy({ productId, qty: 2.5, unitPrice: 300 })).toMatchObject({
    data: { warnings: [{ kind: 'price', value: 300, doc: '750,00 zł za 2,5 kg' }] },
  })
  // The same line goes through once the sender confirms that the figure was meant.
  expect((await buy({ productId, qty: 1000 }, { confirmWarnings: true })).error).toBeNull()
})

test('a rate that a delivery note lacks is taken from the card, and from nowhere else', async () => {
  const { card, buy } = await supply()
  const line = async (productId: string | null) => {
    // Prices are net here, so a known rate is added on top and not taken out of the 30.
    const more = { kind: 'wz', pricesAre: 'net' }
    const { data } = await buy({ productId, vatRate: null }, more)
    return data.lines[0]
  }
  const onStock = await line((await card('Cebula'))?.id ?? '')
  // The card's 5% turns 30 net into 31.5 gross, and the line is marked because the rate wasn't on
  // the document.
  expect(onStock).toMatchObject({ vatRate: 5, vatAssumed: true, lineNet: 30, lineGross: 31.5 })
  const offStock = await line(null)
  // Without a card the rate stays null instead of being guessed, so gross is the plain 10 × 3 =
  // 30.
  expect(offStock).toMatchObject({ vatRate: null, vatAssumed: false, lineGross: 30 })
})

test('two people who have loaded the same invoice book it once', async () => {
  const { buy } = await supply()
  const invoice = { kind: 'invoice', ksefInvoiceId: 'ksef-1' }
  // One browser plays both people: the first request books the invoice, and the second has to be
  // refused.
  expect((await buy({}, invoice)).error).toBeNull()
  expect((await buy({}, invoice)).error).toBe('KSEF_QR_ALREADY')
})

test('what was bought is read from how people tell it', () => {
  // Three ways of telling it: a price after "po" is for one unit, a sum after "za" is the total
  // with the quantity taken as 1, and without a price none is made up. Names keep the form in
  // which they were said.
  expect(readPurchases('5 kg ziemniaków po 3 zł, koperek za 4 zł\n2,5 kg jabłek')).toEqual([
    { name: 'ziemniaków', qty: 5, unit: 'kg', unitPrice: 3 },
    { name: 'koperek', qty: 1, total: 4 },
    { name: 'jabłek', qty: 2.5, unit: 'kg' },
  ])
})

test('what came with a document is passed on once', async () => {
  const founder = openBrowser()
  await founder.signIn('founder')
  const { data: cards } = await founder.call<StockProduct[]>('GET /products')
  const productId = cards.find(({ name }) => name === 'Cebula')?.id
  const line = { name: 'cebula', qty: 10, unit: 'kg', unitPrice: 3, productId }
  const body = { kind: 'internal', lines: [line] }
  const { data: document } = await founder.call<PurchaseDocument>('POST /market-intake', body)
  const { data: targets } = await founder.call<{ id: string }[]>('GET /stock-transfers/targets')
  // Asked anew after each transfer, since the rows change with what has been sent.
  const left = async () =>
    (await founder.call<PurchaseTransfers>(`GET /stock-transfers/purchase/${document.id}`)).data
  const send = (qty: number) =>
    founder.call('POST /stock-transfers', {
      toVenueId: targets[0]?.id,
      sourcePurchaseId: document.id,
      lines: [{ productId, qty }],
    })
  // 4 of the 10 go out, so the row stays, with 4 counted as transferred.
  await send(4)
  expect(await left()).toMatchObject({
    rows: [{ productId, arrived: 10, transferred: 4 }],
    transfers: [{ direction: 'out', lines: [{ qty: 4 }] }],
  })
  await send(6)
  // 4 + 6 = 10 uses up the delivery, and the row disappears instead of showing 10 of 10.
  expect((await left()).rows).toEqual([])
})
