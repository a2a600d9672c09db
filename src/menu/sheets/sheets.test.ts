/*
 * Checks the two sheet builders as plain functions, without a printer or a server. One sample dish
 * is varied from test to test, and a helper wraps the dishes in a single category and finds cells
 * by their Polish headings. The labels must therefore be loaded before the first test.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { MenuPrintItem, MenuPrintParameters } from './records'
import { itemSheet } from './itemSheet'
import { optionsSheet } from './optionsSheet'

// The promise is returned so that vitest waits for the labels.
beforeAll(() => {
  setActivePinia(createPinia())
  return loadPolishLabels()
})

/**
 * Lacks a photo, which isn't urgent, so the unchanged dish raises no alarm as long as pluMode is
 * off.
 */
const dish: MenuPrintItem = {
  name: 'Żurek',
  resale: false,
  shortName: null,
  price: 26,
  vatCode: 'B',
  vatOwn: false,
  station: 'Kuchnia',
  prepTimeMinutes: 6,
  batch: true,
  stockMonitored: true,
  available: true,
  takeout: true,
  takeoutOwn: false,
  excludeFromPromotions: false,
  minOrderQty: null,
  fiscalCode: null,
  hasRecipe: true,
  hasPhoto: false,
  allergens: ['seler', 'gluten', 'pyłek'],
}

function printed(items: MenuPrintItem[], settings: Partial<MenuPrintParameters> = {}) {
  const category = { name: 'ZUPY', vatCode: 'B', takeoutEnabled: true, portionsEnabled: true }
  const categories = [{ ...category, packaging: { name: 'Miska', qty: 1 }, items }]
  const parameters = { venueName: 'Demo', takeoutEnabled: true, pluMode: false, categories }
  const sheet = itemSheet(useLabels(), { ...parameters, ...settings }, '1.01.2027')
  const rows = sheet.groups[0]?.rows ?? []
  // A column that isn't printed has the index -1, so its cell is undefined rather than that of a
  // neighbour.
  const cell = (heading: string, row = 0) => rows[row]?.cells[sheet.headers.indexOf(heading)]
  return { ...sheet, rows, cell, heading: sheet.groups[0]?.heading }
}

test('a sheet tells what a dish has of its own, and by which numbers its allergens go', () => {
  // The second dish has no batch so that the two differ: with equal texts this rare column would
  // move to the subtitle and there would be no cell to look at.
  const { cell, subtitle, heading } = printed([
    { ...dish },
    { ...dish, vatOwn: true, batch: false },
  ])
  expect([cell('VAT'), cell('VAT', 1)]).toEqual(['(B)', 'B'])
  expect([cell('Garnek'), cell('Garnek', 1)]).toEqual(['✓✓', '—'])
  // Three allergens give two numbers: a slug that isn't in allergenSlugs is left out, and the
  // others follow that list's order, not the dish's.
  expect([cell('Alergeny'), cell('Skrót'), cell(useLabels().MENU_ITEM_PRICE)]).toEqual([
    '1,9',
    '—',
    '26.00',
  ])
  expect(subtitle).toContain('Alergeny: 1 ')
  expect(heading).toContain('Miska ×1  ·  brakuje — Zdjęcie: 2')
})

test('what all dishes have alike is told once, but not of a single dish', () => {
  // Separate copies, since itemSheet keeps the cell texts by object.
  const two = printed([{ ...dish }, { ...dish }])
  expect(two.headers).not.toContain('Bez prom.')
  expect(two.subtitle).toContain('Bez prom.: —')
  expect(two.subtitle).toContain('Na wynos: (✓)')
  // One dish is below the minimum of two, so its columns stay in the table.
  expect(printed([dish]).headers).toContain('Bez prom.')
  // Each width is rounded to one decimal, so the sum may miss 100 by a little; a precision of 0
  // allows for less than 0.5.
  const sum = two.widths.reduce((total, width) => total + Number.parseFloat(width), 0)
  expect(sum).toBeCloseTo(100, 0)
})

test('dishes that can not be sold as they are stand out, by number only where a till needs it', () => {
  const items = [{ ...dish }, { ...dish, station: null }, { ...dish, fiscalCode: '7' }]
  const alarms = (sheet: ReturnType<typeof printed>) => sheet.rows.map(({ alarm }) => alarm)
  expect(alarms(printed(items))).toEqual([false, true, false])
  // The first two dishes have no number, which makes the count of 2; the first, fine until now,
  // gets an alarm for it.
  const till = printed(items, { pluMode: true })
  expect(alarms(till)).toEqual([true, true, false])
  expect(till.heading).toContain('PLU: 2')
})

test('the sheet of options says what each answer costs, and which dishes ask nothing', () => {
  const answer = { factor: null, isDefault: false, isActive: true, isSet: false }
  const options = [
    { ...answer, name: 'Duża', priceDelta: 4, factor: 1.5, isDefault: true },
    { ...answer, name: 'Mała', priceDelta: -2.5, isActive: false },
  ]
  // With no items in the category, the shared groups are its only dish, at index 0.
  const shared = [{ name: 'Porcja', required: true, maxSelect: 1, options }]
  const sheet = optionsSheet(useLabels(), {
    venueName: 'Demo',
    categories: [{ name: 'ZUPY', shared, items: [] }],
    without: [{ name: 'Frytki', category: 'DODATKI' }],
  })
  // The dash after -2.50 marks the option that isn't active.
  expect(sheet[0]?.dishes[0]?.lines).toEqual([
    { name: '— Porcja * (max 1)', qty: '' },
    { name: '\u00a0\u00a0\u00a0Duża', qty: '+4.00 ×1.5 ustawione' },
    { name: '\u00a0\u00a0\u00a0Mała', qty: '-2.50 —' },
  ])
  expect(sheet[1]?.dishes).toEqual([{ name: 'Frytki', sub: 'DODATKI', lines: [] }])
})
