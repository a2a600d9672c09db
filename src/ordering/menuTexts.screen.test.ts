/*
 * Shows one dish name while its translation is pending, switches the language midway and moves the
 * clock to the next retry. The requests made tell whether the retry of the abandoned language was
 * dropped.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo } from '../../tests/screens/world'
import { useMenuI18n } from './menuTexts'

afterEach(() => {
  vi.useRealTimers()
})

const dish = defineComponent(() => {
  const auth = useAuthStore()
  const { trName, pending } = useMenuI18n(() => `/public/v/${auth.activeVenueId}`)
  return () =>
    h('output', pending.value ? 'tłumaczę' : (trName('zupa-rybna', 'Zupa rybna') ?? 'Zupa rybna'))
})

test('a translation still in the making is asked for again, unless the language changes', async () => {
  await signInAs('waiter')
  // Just the two functions that the retry uses are faked.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const auth = useAuthStore()
  auth.contentLang = 'de'
  const screen = await renderScreen(dish)
  const name = screen.getByRole('status')
  await expect.element(name).toHaveTextContent('tłumaczę')

  auth.contentLang = 'en'
  await expect.poll(() => requestsTo('GET /public')).toHaveLength(2)
  // Pending is set in the same step as the retry timer, so this text must be seen before the clock
  // moves.
  await expect.element(name).toHaveTextContent('tłumaczę')
  // The first retry comes after 2 seconds.
  await vi.advanceTimersByTimeAsync(2000)
  await expect.element(name).toHaveTextContent('Fish soup')
  const languages = (await requestsTo('GET /public')).map(({ path }) => path.slice(-2))
  // A retry left over from German would add a second 'de'.
  expect(languages).toEqual(['de', 'en', 'en'])
})
