/*
 * Switches users on one page and checks which style and theme the document shows, then does the
 * same for the language of the control kit. The steps build on each other through what is stored
 * on the device, so their order matters.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import '../../../tests/screens/renderScreen'
import { useAuthStore } from '../session/auth'
import { followKitLanguage } from '../boot/kitLanguage'
import { followPersonalLook } from './personalLook'
import { useThemeMode } from './themeMode'
import { uiKit } from './uiKit'
import { useUiStyle } from './uiStyle'

const close = () => uiKit.locale.t('$vuetify.close')
const { dataset } = document.documentElement

test('everybody finds the style and theme they chose on this device', async () => {
  const auth = useAuthStore()
  followPersonalLook()
  const lookOf = async (userId: string | null) => {
    auth.userId = userId
    await nextTick()
    await vi.waitFor(() => expect(dataset['style']).toBe(useUiStyle().style.value))
    return [dataset['style'], dataset['theme']]
  }

  expect(await lookOf('anna')).toEqual(['neomorph', 'dark'])
  useUiStyle().setStyle('glass')
  useThemeMode().setTheme('light')

  expect(await lookOf('jan')).toEqual(['neomorph', 'dark'])
  localStorage.setItem('uiStyle:jan', 'a style of long ago')

  expect(await lookOf(null)).toEqual(['neomorph', 'dark'])
  useUiStyle().setStyle('clay')
  useThemeMode().setTheme('light')

  expect(await lookOf('anna')).toEqual(['glass', 'light'])
  // Jan's stored style is unknown, so he gets the default and not the clay chosen while nobody was
  // signed in. He never chose a theme, so that one does follow the choice made without a user.
  expect(await lookOf('jan')).toEqual(['neomorph', 'light'])
  expect(await lookOf('ewa')).toEqual(['clay', 'light'])
})

test('the control kit speaks the session’s language where it can', async () => {
  const auth = useAuthStore()
  followKitLanguage()
  expect(close()).toBe('Zamknij')
  auth.language = 'de'
  // The kit starts with Polish and English only, so German may arrive later.
  await vi.waitFor(() => expect(close()).toBe('Schließen'))
  auth.language = 'sv'
  await vi.waitFor(() => expect(close()).toBe('Close'))
})
