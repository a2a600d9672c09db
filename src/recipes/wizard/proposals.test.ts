/*
 * Checks the rules for proposals on small hand-made data, with no server or screen: places that
 * move up, the body that is sent, the goods to create and the gaps to fill.
 */
import { expect, test } from 'vitest'
import type { BaseProposal, RecipeBook } from '../records'
import { baseBody, missingByCategory, newGoods, withoutBase } from './proposals'

const line = { name: 'Mąka', quantity: 500, unit: 'g' as const }
/**
 * The first line is plain flour without a `baseIndex`, hence the leading `undefined` in the
 * expected places.
 */
const base = (name: string, ...baseIndexes: number[]): BaseProposal => ({
  name,
  unit: 'g',
  lines: [line, ...baseIndexes.map((baseIndex) => ({ ...line, name: 'baza', baseIndex }))],
})

test('a base that goes takes its lines in other bases along, and the places behind it move up', () => {
  const kept = withoutBase(
    [base('Bulion'), base('Ciasto', 0), base('Kulka', 0, 1), base('X', 2)],
    1,
  )
  // Without place 1, the third base keeps its line to 0 and loses the one to 1. The last base's 2
  // becomes 1, where the third base now stands.
  expect(kept.map(({ lines }) => lines.map(({ baseIndex }) => baseIndex))).toEqual([
    [undefined],
    [undefined, 0],
    [undefined, 1],
  ])
})

test('a base is sent in units that recipes know, and without a yield of nothing', () => {
  const kilos = { ...base(' Ciasto '), batchYield: 0, lines: [{ ...line, unit: 'kg' as 'g' }] }
  expect(baseBody(kilos)).toMatchObject({
    name: 'Ciasto',
    batchYield: null,
    lines: [{ unit: 'g' }],
  })
})

test('what several lines lack is created once', () => {
  // The two spellings of Kurkuma are one after trimming. Ciasto's place 0 is falsy but still names
  // a base, so it isn't a new good.
  const lines = [
    { name: 'Kurkuma ', ingredientId: null },
    { name: 'Sól', ingredientId: 'salt' },
    { name: 'Ciasto', baseIndex: 0 },
    { name: 'Kurkuma' },
  ]
  expect(newGoods(lines)).toEqual(['Kurkuma'])
})

test('a station looks for recipes only among its own dishes', () => {
  const dish = (id: string, lines = 0, isResale = false) => {
    return { id, name: id, isResale, lines: Array.from({ length: lines }, () => line) }
  }
  const items = [dish('soup'), dish('cola', 0, true), dish('stew', 2), dish('mojito')]
  const book: RecipeBook = { categories: [{ id: 'c', name: 'Karta', items }], semis: [] }
  expect(missingByCategory(book)).toMatchObject([{ missing: 2 }])
  // Stew is the station's own but has lines, which leaves soup. An empty list means no dishes,
  // whereas no list means no limit.
  expect(missingByCategory(book, ['soup', 'stew'])).toMatchObject([{ missing: 1 }])
  expect(missingByCategory(book, [])).toMatchObject([{ missing: 0 }])
})
