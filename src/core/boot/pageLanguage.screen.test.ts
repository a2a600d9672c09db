/*
 * Amounts and days that are computed once must be written anew when the session's language
 * changes.
 */
import { expect, test } from 'vitest'
import { computed } from 'vue'
import '../../../tests/screens/renderScreen'
import { formatDay } from '../i18n/dates'
import { formatMoney } from '../i18n/numbers'
import { useAuthStore } from '../session/auth'
import { followPageLanguage } from './pageLanguage'

test('an amount and a day on the screen follow the language', () => {
  // Its watcher runs synchronously, so the values can be read right after setLanguage, without
  // waiting for a tick.
  followPageLanguage()
  useAuthStore().setLanguage('pl')
  const amount = computed(() => formatMoney(1234.5))
  const day = computed(() => formatDay('2025-03-14'))
  // Polish amounts are grouped and spaced with no-break spaces; ordinary ones wouldn't match.
  expect([amount.value, day.value]).toEqual(['1\u00a0234,50\u00a0zł', '14.03.2025'])
  useAuthStore().setLanguage('en')
  expect([amount.value, day.value]).toEqual(['1,234.50\u00a0zł', '3/14/2025'])
})
