/*
 * Lets the opening of the database hang for good and checks that the labels still start in time.
 */
import { expect, test, vi } from 'vitest'
import '../../../tests/screens/renderScreen'
import { startLabels } from '../boot/sessionLabels'

test("a page whose database doesn't open begins all the same, in Polish", async () => {
  // Passes for a real open request by its prototype, but never fires an event.
  const neverOpens = Object.setPrototypeOf(new EventTarget(), IDBOpenDBRequest.prototype)
  const open = vi.spyOn(indexedDB, 'open').mockReturnValue(neverOpens)
  const began = performance.now()
  await startLabels()
  expect(open).toHaveBeenCalled()
  expect(performance.now() - began).toBeLessThan(4000)
})
