import { expect, test } from 'vitest'
import { computed } from 'vue'
import '../../../tests/screens/renderScreen'
import { formatMoney } from '../i18n/numbers'
import { useAuthStore } from '../session/auth'
import { followPageLanguage } from './pageLanguage'

test('an amount on the screen follows the language', () => {
  followPageLanguage()
  const shown = computed(() => formatMoney(1234.5))
  expect(shown.value).toBe('1\u00a0234,50\u00a0zł')
  useAuthStore().language = 'en'
  expect(shown.value).toBe('1,234.50\u00a0zł')
})
