/*
 * Runs small reports through statsExportTable with the Polish labels, and one of them on through
 * csvTable, to fix what a spreadsheet receives. The reports are fragments cast to their types, so
 * the compiler doesn't tell when a column reads a field they lack.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test } from 'vitest'
import { csvTable } from '@/core/csv'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import type { LaborReport, NetworkReport, VarianceReport } from '../records'
import type { TabReport } from '../tabReports'
import { statsExportTable } from './statsExportTable'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

/**
 * Takes the labels anew for each table, once beforeAll has set the active Pinia and loaded them.
 */
const tableOf = (shown: TabReport) => statsExportTable(shown, useLabels())

test('a spreadsheet counts on with the differences, and takes no name for a formula', () => {
  const items = [{ name: '=HYPERLINK("x")', unit: 'kg', delta: -2.5, value: -1234.5 }]
  const report = { variance: { items } } as VarianceReport
  const { headers = [], rows = [] } = tableOf({ tab: 'variance', report }) ?? {}
  // The name gets an apostrophe in front of its "=", while negative numbers stay unquoted and take
  // a decimal comma.
  expect(csvTable(headers, rows)).toBe(
    '\uFEFF"Pozycja";"Jednostka";"Różnica";"Wartość"\r\n"\'=HYPERLINK(""x"")";"kg";-2,5;-1234,5',
  )
})

test("people's costs are numbers, but for those whose work has none", () => {
  const person = {
    name: 'Olga',
    role: 'owner',
    hours: 8.5,
    overtimeMinutes: 0,
    late: { count: 0, minutes: 0 },
    absences: { sick: 0, leave: 0, absent: 0 },
    cost: 0,
    noRate: true,
  } as const
  const staff = [
    person,
    { ...person, name: 'Piotr', role: 'kitchen' },
    { ...person, name: 'Kasia', role: 'waiter', noRate: false, cost: 310.5, tips: 12 },
  ]
  const report = { staff } as unknown as LaborReport
  // Olga and Piotr both have noRate, but the owner's role is looked at first, so she gets a dash
  // and he gets words. Their tips are missing and become 0.
  expect(tableOf({ tab: 'labor', report })).toMatchObject({
    numeric: [2, 6, 7],
    rows: [
      ['Olga', 'Właściciel', 8.5, '—', '—', '—', '—', 0],
      ['Piotr', 'Kucharz', 8.5, '—', '—', '—', 'bez stawki', 0],
      ['Kasia', 'Kelner', 8.5, '—', '—', '—', 310.5, 12],
    ],
  })
})

test('a venue without VAT says so among others whose amounts are net', () => {
  const venues = [
    { name: 'Bistro', priceBasis: 'gross' },
    { name: 'Pod Kogutem', priceBasis: 'net' },
  ]
  const report = { priceBasis: 'net', venues } as NetworkReport
  const names = tableOf({ tab: 'network', report })?.rows.map(([name]) => name)
  expect(names).toEqual(['Bistro (bez VAT — kwoty brutto)', 'Pod Kogutem'])
})
