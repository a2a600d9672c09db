/*
 * Prints each kind of paper into a real window and reads back what a person would see: texts in
 * order, column widths and background colours. The helpers query the window printed last, so every
 * test prints first and looks afterwards. Layout is measured in the browser, so the stylesheets
 * are tested along with the HTML.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { printedWindow } from '../../../../tests/screens/printedWindow'
import { printChecklist } from './printChecklist'
import { printGroupedTables } from './printGroupedTables'
import { printRecipeBook } from './printRecipeBook'
import { printReport, type ReportSection } from './printReport'
import { printScheduleGrid, type ScheduleEntry } from './printScheduleGrid'

setActivePinia(createPinia())

function onPaper(selector: string): HTMLElement[] {
  return [...printedWindow().document.querySelectorAll<HTMLElement>(selector)]
}

/** The texts of the page's parts, from top to bottom. */
function lines(selector: string): string[] {
  // `innerText` puts line breaks between blocks; they become single spaces, so a whole item
  // compares as one string.
  return onPaper(selector).map((element) => element.innerText.replace(/\s+/g, ' ').trim())
}

function grounds(selector: string): string[] {
  return onPaper(selector).map((element) => getComputedStyle(element).backgroundColor)
}

test.each<[string, Partial<ReportSection>, string[]]>([
  ['rows', { heading: 'Dni', rows: [['1.07'], ['2.07']] }, ['Dni (2)', '1.07', '2.07']],
  ['rows without a heading', { rows: [['1.07']] }, ['1.07']],
  ['a note alone', { heading: 'Uwagi', note: 'Brak' }, ['Uwagi (0)', 'Brak']],
  ['no count', { heading: 'Uwagi', count: false, note: 'Brak' }, ['Uwagi', 'Brak']],
  ['signatures alone', { heading: 'Podpisy', signs: ['A', 'B'] }, ['Podpisy (0)', 'A', 'B']],
  ['nothing', { heading: 'Puste' }, []],
])('a report section with %s', (_, section, expected) => {
  // The section is spread last, so each case replaces only the empty defaults it names.
  printReport('Karta', '', [{ columns: [], rows: [], ...section }])
  expect(lines('h2, td, .note, .signs div')).toEqual(expected)
})

test('a checklist counts only what it is told to count, and marks what is critical', () => {
  const items = [{ name: 'Masło', sub: 'Łąka', qty: '4 kg', critical: true }, { name: 'Sól' }]
  printChecklist('Zakupy', '', [
    { heading: 'Nabiał', items },
    { heading: 'Inne', count: 0, items },
    { heading: 'Puste', items: [] },
  ])
  // "Nabiał" has two items but no number, as `count` is not given; the given 0 is printed; the
  // group without items loses its heading too.
  expect(lines('h2')).toEqual(['Nabiał', 'Inne (0)'])
  // Both groups print the same two items, so the first two lines are skipped.
  expect(lines('li').slice(2)).toEqual(['Masło Łąka 4 kg', 'Sól'])
  expect(lines('.crit')).toEqual(['Masło Łąka 4 kg', 'Masło Łąka 4 kg'])
})

test('a recipe book says which dish has no recipe', () => {
  const ingredients = [{ name: 'Mąka', qty: '0,25 kg' }]
  const dishes = [
    { name: 'Pierogi', sub: '8 szt.', lines: ingredients },
    { name: 'Żurek', lines: [] },
  ]
  printRecipeBook('Receptury', '', [{ heading: 'Menu', dishes }], 'Brak receptury')
  // The heading counts dishes, also the one without ingredients, which gets the text passed for
  // it.
  expect(lines('h2, .dish')).toEqual([
    'Menu (2)',
    'Pierogi 8 szt. Mąka 0,25 kg',
    'Żurek Brak receptury',
  ])
})

test('grouped tables keep the widths they are given and share out the rest', () => {
  const rows = [{ cells: ['Masło', 'Łąka', '4 kg'], alarm: true }]
  const groups = [{ heading: 'Nabiał', rows }]
  // The empty print label falls back to the usual caption, and the null window makes
  // `openPrintable` open one.
  printGroupedTables('Stan', '', ['A', 'B', 'C'], groups, [2], '', null, ['50%', '', '10%'])
  const [table] = onPaper('table')
  const widths = onPaper('td').map((cell) => cell.offsetWidth / (table?.offsetWidth ?? 0))
  // In tenths of the table: 50% gives 5, 10% gives 1, and the column without a width takes the
  // remaining 4.
  expect(widths.map((width) => Math.round(width * 10))).toEqual([5, 4, 1])
})

test('a month of shifts stays within its days, grey on days off', () => {
  // Index 6, the seventh day, is the only day off.
  const days = Array.from({ length: 31 }, (_, day) => ({
    label: 'śr',
    sub: `${day + 1}`,
    dim: day === 6,
  }))
  const shift: ScheduleEntry = { text: '10:00\n–22:00', small: 'Zmywak' }
  const cells = days.map(() => [shift])
  printScheduleGrid({
    title: 'Grafik',
    subtitle: 'Lipiec',
    status: 'Szkic',
    personHeader: 'Osoba',
    hoursHeader: 'Godziny',
    days,
    rows: [{ name: 'Anna Nowak', reserve: true, cells }],
    open: { label: 'Do obsadzenia', cells },
    printed: 'Wydrukowano dziś',
    compact: true,
  })
  const shifts = onPaper('.entry')
  // 31 shifts of the person and 31 that nobody covers.
  expect(shifts).toHaveLength(62)
  // Text wider than its box makes `scrollWidth` exceed `clientWidth`; no shift may run into the
  // next day.
  expect(shifts.filter((entry) => entry.scrollWidth > entry.clientWidth)).toEqual([])
  expect(lines('.entry b')[0]).toBe('10:00 –22:00')

  // Cell 0 holds the name, so cell 6 is the sixth day and cell 7 the seventh, the one that is
  // grey.
  const [friday, dayOff] = grounds('.reserve td').slice(6)
  expect(dayOff).not.toBe(friday)
  // The row of uncovered shifts is built without the days, so it has one colour throughout.
  expect(new Set(grounds('.open td')).size).toBe(1)
  // The hours cell is printed even when no hours are given, which keeps the row as long as the
  // header.
  expect(lines('.reserve .hours')).toEqual([''])
})
