/*
 * Tests the draft of a menu without a screen: how an imported card or a sample fills the preview
 * store, what changes do to it, and what commitOf makes of it for the server. The last test covers
 * the choice of pages before an import. Expected ids are written out, so the order in which the
 * store hands them out is tested as well.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test } from 'vitest'
import type { SampleMenu } from '../samples/sampleCountries'
import { mostPages, withPages } from './importPages'
import { commitOf } from './menuCommit'
import { useMenuPreviewStore } from './useMenuPreviewStore'

// A new store for each test, so no draft is carried over.
beforeEach(() => setActivePinia(createPinia()))

const station = { id: 'hot', name: 'Kuchnia', kind: 'kitchen', isActive: true } as const

/**
 * The card has the awkward cases in it: a price printed with a comma, one missing, a short name
 * used twice, one left out, and a station the venue doesn't have.
 */
function importedDraft() {
  const preview = useMenuPreviewStore()
  const categories = [
    {
      name: 'ZUPY',
      items: [
        { name: 'Żurek', shortName: 'Zupa', price: '12,50', prepStationId: 'hot' },
        { name: 'Rosół', shortName: 'Zupa', prepStationId: 'gone' },
      ],
    },
    { name: 'NAPOJE', items: [{ name: 'Kawa', price: 9 }] },
  ]
  preview.loadImported({ categories }, [station], 'zł')
  return preview
}

const ids = ({ categories }: ReturnType<typeof useMenuPreviewStore>) =>
  categories.map(({ id, items }) => [id, ...items.map((item) => item.id)])

test('an imported card takes prices as they were printed, and no short name twice', () => {
  const preview = importedDraft()
  // Categories and dishes share one count, and a category takes its number before its dishes: 1,
  // then 2 and 3, then 4 and 5.
  expect(ids(preview)).toEqual([
    ['preview-c-1', 'preview-i-2', 'preview-i-3'],
    ['preview-c-4', 'preview-i-5'],
  ])
  const items = preview.categories.flatMap((category) => category.items)
  // '12,50' is read as 12.5 and a missing price as 0. The second 'Zupa' gets no short name, while
  // Kawa, which came without one, gets its own name.
  expect(items.map(({ price, shortName }) => [price, shortName])).toEqual([
    [12.5, 'Zupa'],
    [0, null],
    [9, 'Kawa'],
  ])
})

test('a dish that changes its category goes to its end, and is committed there', () => {
  const preview = importedDraft()
  preview.updateItem('preview-i-2', { categoryId: 'preview-c-4', name: 'Żur' })
  preview.addItem({ categoryId: 'preview-c-4', name: 'Herbata' })
  preview.updateCategory('preview-c-4', 'NAPOJE', 'B')
  const { categories } = commitOf(preview.categories, [station])
  // The station 'gone' isn't in the list given to commitOf, so it becomes null. Żur comes after
  // Kawa because it was moved there, and Herbata after both because it was added last.
  expect(categories).toMatchObject([
    { name: 'ZUPY', vatCode: null, items: [{ name: 'Rosół', prepStationId: null }] },
    {
      vatCode: 'B',
      items: [
        { name: 'Kawa', prepMode: 'to_order', allergens: null },
        { name: 'Żur', prepStationId: 'hot' },
        { name: 'Herbata', price: 0, isAvailable: true },
      ],
    },
  ])
  // Ids of the draft mean nothing to the server and must not turn up anywhere in what is sent.
  expect(JSON.stringify(categories)).not.toContain('preview-')
})

test('another sample takes the place of the one before, with all that was changed in it', () => {
  const preview = useMenuPreviewStore()
  const item = { name: 'Żurek', price: 26, station: 'kitchen' } as const
  const sample: SampleMenu = { categories: [{ name: 'Zupy', items: [item] }] }
  preview.generate('pl', sample, 'Kuchnia', 'Bar')
  preview.addCategory('Desery')
  preview.deleteItem('preview-i-2')
  preview.generate('cs', sample, 'Kuchnia', 'Bar')
  // The added category is gone, the deleted dish is back, and the count starts again from 1.
  expect(ids(preview)).toEqual([['preview-c-1', 'preview-i-2']])
  expect(preview.currencySymbol).toBe('Kč')
  // The dish must point to a station of the new sample, whatever id that has.
  expect(preview.stations.map(({ id }) => id)).toContain(
    preview.categories[0]?.items[0]?.prepStationId,
  )
})

test('a printed menu has at most eight pages, and none of them twice', () => {
  // Ten empty files with the same time, told apart by name alone.
  const pages = Array.from(
    { length: 10 },
    (_, page) => new File([''], `${page}.jpg`, { lastModified: 1 }),
  )
  const chosen = withPages(withPages([], pages.slice(0, 2)), [...pages])
  // Pages 0 and 1 are there already and are skipped, 2 to 7 fill the eight places, and 8 and 9 are
  // left out.
  expect(chosen).toEqual(pages.slice(0, mostPages))
})
