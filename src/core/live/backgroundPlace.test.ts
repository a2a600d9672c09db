/*
 * Lets several copies of the module, each standing for a tab, ask one another for a background
 * place.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { fakePage } from '../../../tests/rules/fakePage'

afterEach(() => vi.unstubAllGlobals())

/** Each tab has a copy of its own of everything that the page remembers. */
async function openTab() {
  vi.resetModules()
  return (await import('./backgroundPlace')).keepsBackgroundPlace
}

test('where a browser gives no locks, three tabs keep their streams, also when all ask at once', async () => {
  fakePage()
  const tabs = []
  for (let tab = 0; tab < 7; tab++) tabs.push(await openTab())
  // The seventh asks once the others have settled: three answers from keepers leave it no place,
  // whatever its key.
  const later = tabs.pop()
  const kept = await Promise.all(tabs.map((keepsPlace) => keepsPlace()))
  expect(kept.filter(Boolean)).toHaveLength(3)
  expect(await later?.()).toBe(false)
  expect(await Promise.all(tabs.map((keepsPlace) => keepsPlace()))).toEqual(kept)
})
