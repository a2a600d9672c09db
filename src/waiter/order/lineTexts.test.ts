/*
 * Checks the Polish wording of held lines and cancel reasons. The labels load before the first
 * case, since both functions read their texts from them.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, expect, test, vi } from 'vitest'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import { cancelReasonText, holdText } from './lineTexts'

beforeAll(async () => {
  vi.stubGlobal('document', { documentElement: { lang: 'pl' } })
  setActivePinia(createPinia())
  await loadPolishLabels()
})

// Stock outranks a known distance. 4 m would round to 0 and is lifted to 10; from 2000 m the
// decimal goes, so 2500 m reads 3 km.
test.each([
  [{ holdReason: 'stock', guestDistanceM: 4 }, 'brak surowca'],
  [{ holdReason: 'location' }, 'bez lokalizacji'],
  [{ guestDistanceM: 4 }, '~10 m stąd'],
  [{ guestDistanceM: 876 }, '~880 m stąd'],
  [{ guestDistanceM: 1234 }, '~1,2 km stąd'],
  [{ guestDistanceM: 2500 }, '~3 km stąd'],
] as const)('a held line %o reads "%s"', (line, text) => {
  expect(holdText(useLabels(), line)).toBe(text)
})

test.each([
  ['ORDER_ITEM_GONE', 'Tego dania już nie ma'],
  ['NO_SUCH_KEY', 'NO_SUCH_KEY'],
  ['Gość się rozmyślił', 'Gość się rozmyślił'],
  ['VIP', 'VIP'],
])('the reason "%s" reads "%s"', (reason, text) => {
  expect(cancelReasonText(useLabels(), reason)).toBe(text)
})
