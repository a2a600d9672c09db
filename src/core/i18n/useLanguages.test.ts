/*
 * Checks that a list of languages already handed out follows a later answer of the server.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, test } from 'vitest'
import { setSupportedLanguages } from './languages'
import { useLanguages } from './useLanguages'

test('languages that the server names later are offered too', () => {
  // useLanguages opens the auth store at once, which needs an active Pinia.
  setActivePinia(createPinia())
  const { languages } = useLanguages()
  expect(languages.value.map(({ code }) => code)).not.toContain('sv')
  setSupportedLanguages(['en', 'sv'])
  expect(languages.value).toEqual([
    { code: 'en', country: 'GB', name: 'English' },
    { code: 'sv', country: 'SE', name: 'Svenska' },
  ])
})
