/*
 * Prints each trade document from small made-up data and reads the texts back from the printed
 * window. It covers purchase orders, count sheets, invoices for farmers and farmers' declarations.
 * The selectors name classes and tags of the printed pages, so a change to that markup has to be
 * followed here.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { printedWindow } from '../../tests/screens/printedWindow'
import { printCountSheet } from './counting/sheets/printCountSheet'
import { printFarmerDeclaration } from './farmers/printFarmerDeclaration'
import { printPurchaseOrder, type PurchaseOrderDoc } from './orders/printPurchaseOrder'
import { printRrInvoice } from './farmers/printRrInvoice'

// A store must be active before the print functions run, outside any mounted app.
setActivePinia(createPinia())

/** The texts of the page's parts, from top to bottom. */
function lines(selector: string): string[] {
  // innerText gives the text as rendered, including capitals made by styles, which is why some
  // comparisons below ignore case. Runs of white space become one space, so line breaks don't
  // matter.
  return [...printedWindow().document.querySelectorAll<HTMLElement>(selector)].map((element) =>
    element.innerText.replace(/\s+/g, ' ').trim(),
  )
}

/**
 * The buyer's name contains markup that has to appear on paper as plain characters. The line has
 * neither price nor total.
 */
const order: PurchaseOrderDoc = {
  title: 'Zamówienie',
  meta: [{ label: 'Nr', value: '7' }],
  buyer: { title: 'Zamawia', lines: ['Demo <i>sp. z o.o.</i>', 'ul. Prosta 1'] },
  supplier: { title: 'Dostawca', lines: ['Zielony Targ'] },
  head: { item: 'Towar', qty: 'Ilość', price: 'Cena', total: 'Wartość' },
  lines: [{ name: 'Cebula', sku: 'worek', qty: '10 kg' }],
  totalLabel: 'Razem',
  total: '30 zł',
  notes: [{ text: 'Poniżej minimum', warn: true }],
}

test('an order names both parties and sums up its goods', () => {
  printPurchaseOrder(order)
  expect(lines('.party')).toEqual([
    expect.stringMatching(/^Zamawia Demo <i>sp. z o.o.<\/i> ul. Prosta 1$/i),
    expect.stringMatching(/^Dostawca Zielony Targ$/i),
  ])
  // Missing price and total leave empty cells, so the columns stay aligned.
  expect(lines('tbody td, tfoot td')).toEqual(['Cebula worek', '10 kg', '', '', 'Razem', '30 zł'])
  expect(lines('.warn')).toEqual(['Poniżej minimum'])
})

test('an order for several venues has a table for each address and one sum', () => {
  const section = { heading: 'Dostawa: Bar', address: ['ul. Nowa 2', '00-001 Warszawa'] }
  const sums = { lines: order.lines, subtotalLabel: 'Suma', subtotal: '30 zł' }
  // The goods move into the section, so the order's own lines are empty. The section has its
  // subtotal, and the sum of the whole order stands once, outside the tables.
  printPurchaseOrder({ ...order, lines: [], sections: [{ ...section, ...sums }] })
  expect(lines('section h2, section p, tfoot td, .total')).toEqual([
    'Dostawa: Bar',
    'ul. Nowa 2 · 00-001 Warszawa',
    'Suma',
    '30 zł',
    'Razem 30 zł',
  ])
})

test.each([
  [true, ['Lp.', 'Towar', 'J.m.', 'Policzono']],
  [false, ['Lp.', 'Towar', 'J.m.', 'Stan', 'Policzono']],
])('a count sheet that is blind (%s) has the columns %j', (blind, columns) => {
  // The expected stock is passed in both cases; a blind sheet has to leave out its column by
  // itself.
  const line = { seq: 1, name: 'Cebula', unit: 'kg', theoretical: '38' }
  const head = { lp: 'Lp.', name: 'Towar', unit: 'J.m.', theoretical: 'Stan', counted: 'Policzono' }
  const groups = [
    { heading: 'Warzywa', lines: [line] },
    { heading: 'Puste', lines: [] },
  ]
  printCountSheet({ title: 'Karta', meta: [], blind, head, groups })
  // The group without lines gets no heading.
  expect(lines('h2')).toEqual(['Warzywa'])
  expect(lines('th').map((text) => text.toLowerCase())).toEqual(
    columns.map((text) => text.toLowerCase()),
  )
})

const farmer = { name: 'Jan Rola', address: 'Łomna 5', taxLabel: 'PESEL', taxId: '52031412345' }
const buyer = { name: 'Demo', address: 'ul. Prosta 1', nip: '1234563218' }

test.each([
  [{ date: '2026-04-01' }, 'z dnia 01.04.2026 — art.'],
  [{ date: '2026-04-01', agreementDate: '2026-03-30' }, 'z umową z dnia 30.03.2026 — art.'],
  [null, 'Oświadczam, że jestem rolnikiem'],
])('an invoice for a farmer is printed twice, with the declaration %j', (declaration, text) => {
  printRrInvoice({
    number: '3/RR/2027',
    issueDate: '2027-01-01',
    purchaseDate: '2026-12-31',
    farmer,
    buyer,
    lines: [{ name: 'Maliny', qty: '2', unit: 'kg', price: '50,00 zł', total: '100,00 zł' }],
    net: '100,00 zł',
    ratePct: '7%',
    refund: '7,00 zł',
    gross: '107,00 zł',
    grossWords: 'sto siedem złotych 00/100',
    declaration,
  })
  // Two matches mean two copies, and each must carry the declaration.
  expect(lines('.copy')).toEqual([expect.stringContaining(text), expect.stringContaining(text)])
  // The amount due is on both copies; the first two texts are its label and sum on the first.
  expect(lines('.due').slice(0, 2)).toEqual(['Kwota należności ogółem:', '107,00 zł'])
})

// A subject without a date still gives a sentence, and with neither the paragraph is left out.
test.each([
  [{ agreementSubject: 'maliny' }, ['Umowa, przedmiot: maliny.']],
  [
    { agreementDate: '2026-03-30', agreementSubject: 'maliny' },
    ['Umowa zawarta dnia 30.03.2026, przedmiot: maliny.'],
  ],
  [{}, []],
])('a declaration names its agreement: %j', (agreement, expected) => {
  printFarmerDeclaration({ farmer, buyer, date: '2026-04-01', ...agreement })
  // Reads only a copy that follows another one, so the sentence found on both copies isn't listed
  // twice.
  expect(lines('.copy + .copy > p:not(.caption)')).toEqual(expected)
})
