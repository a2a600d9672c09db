/*
 * Prints cards into a real browser window and measures, counts and decodes what lies there. The
 * sizes are compared both with the sheets on the screen and with the page rule given to the
 * printer, since paper and layout have to match for cuts and folds to fall in place.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { printedWindow } from '../../../../tests/screens/printedWindow'
import { readCode } from '../../../../tests/screens/readCode'
import { parsePageRule } from '@/device/files/pageRule'
import { qrPng } from '../qrCode'
import { printQrTents, qrTentStyles, tentLayouts, type TentLayout } from './printQrTents'

setActivePinia(createPinia())

const linkOf = (table: string) => `https://menu.example/t/demo/sala-${table}?k=a%2Bb%2Fc`
const tentOf = (label: string) => ({
  label,
  room: 'Taras',
  dataUrl: qrPng(linkOf(label), 1024, { correction: 'H', quietZone: 0 }),
})
const tables = Array.from({ length: 40 }, (_, index) => String(index + 1))
const onPaper = (selector: string) => [
  ...printedWindow().document.querySelectorAll<HTMLElement>(selector),
]

/** Where something lies, in whole millimetres from the corner of its sheet. */
function place(element: HTMLElement | undefined) {
  const sheet = element?.closest('.sheet')?.getBoundingClientRect()
  if (!element || !sheet) throw new Error('Not on a sheet')
  const { left, top, width, height } = element.getBoundingClientRect()
  // CSS counts 96 pixels to an inch of 25.4 mm, so a sheet about 794 pixels wide comes out as 210.
  const inMm = (pixels: number) => Math.round((pixels * 25.4) / 96)
  return [left - sheet.left, top - sheet.top, width, height].map(inMm)
}

test.each<[TentLayout, number, number[], string, number[]]>([
  ['a4-fold', 20, [210, 297], '.fold', [0, 146, 105, 6]],
  ['a5-fold', 40, [210, 148], '.line', [105, 0, 105, 148]],
  ['single', 40, [105, 148], '.column', [0, 0, 105, 148]],
])('forty cards, %s: %i sheets of %j mm, folded where the line is', (...row) => {
  const [layout, sheets, [width = 0, height = 0], line, fold] = row
  printQrTents('Demo', tables.map(tentOf), ['Zeskanuj', 'Scan'], layout)
  expect(onPaper('.sheet')).toHaveLength(sheets)
  for (const sheet of onPaper('.sheet')) expect(place(sheet)).toEqual([0, 0, width, height])
  // On A4 the strip runs from 146 to 152 mm, around the middle of the sheet at 148.5. On A5 the
  // measured element is the right half, whose left edge is the line.
  expect(place(onPaper(line)[0])).toEqual(fold)
  expect(parsePageRule(qrTentStyles[layout])).toEqual({
    widthMm: width,
    heightMm: height,
    marginMm: 0,
  })
})

test('a camera reads the code of every card, and both sides lead to the same table', async () => {
  printQrTents('Demo', tables.map(tentOf), ['Zeskanuj'])
  for (const table of tables) {
    // The label is the second child only because a venue name is printed above it.
    const sides = onPaper('.panel').filter((panel) => panel.children[1]?.textContent === table)
    const codes = sides.map((side) => side.querySelector('.code')?.getAttribute('src') ?? '')
    // Demands exactly two faces with the same picture; one face, or none, fails as well.
    expect(codes).toEqual([codes[0], codes[0]])
    expect(await readCode(codes[0] ?? '')).toBe(linkOf(table))
  }
})

test('an odd card leaves half a sheet with its cutting line', () => {
  printQrTents('Demo', ['1', '2', '3'].map(tentOf), [])
  expect(onPaper('.sheet')).toHaveLength(2)
  // The right half of the first sheet holds two faces and the fold between them; that of the
  // second is empty but still there.
  expect(onPaper('.line').map((half) => half.childElementCount)).toEqual([3, 0])
  expect(onPaper('.call')).toHaveLength(0)
})

test.each(tentLayouts)('%s: what people typed is printed as it is, and said once', (layout) => {
  const typed = '<b>"Łosoś" & \'co\'</b>'
  // The second line differs from the first by a space at its end only, so it is dropped as a
  // repetition, and the empty one is left out.
  printQrTents('', [{ ...tentOf('1'), label: '', room: typed }], [typed, `${typed} `, ''], layout)
  expect(printedWindow().document.title).toBe('QR')
  // No b element may arise from the typed text, and an empty venue name leaves no line.
  expect(onPaper('b, .venue')).toHaveLength(0)
  expect(onPaper('.label')[0]?.textContent).toBe('—')
  expect(onPaper('.room')[0]?.textContent).toBe(typed)
  expect(onPaper('.call')[0]?.textContent).toBe(typed)
})

test('a finished picture covers the whole card', () => {
  const tent = { label: '1', room: '', dataUrl: '', imageUrl: tentOf('1').dataUrl }
  printQrTents('Demo', [tent], ['Zeskanuj'], 'a5-fold')
  expect(place(onPaper('.photo img')[0])).toEqual([0, 0, 105, 148])
  expect(onPaper('.call, .label')).toHaveLength(0)
})
