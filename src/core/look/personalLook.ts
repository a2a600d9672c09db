import { watch } from 'vue'
import { writeStored } from '../deviceStorage'
import { useAuthStore } from '../session/auth'
import { useThemeMode } from './themeMode'
import { useUiStyle } from './uiStyle'

/** Dresses the page as the person who works at it likes it, again whenever another one takes over. */
export function followPersonalLook() {
  const auth = useAuthStore()
  const { isDark, applyStoredTheme } = useThemeMode()
  const { style, applyStoredStyle } = useUiStyle()

  function dress() {
    applyStoredTheme()
    applyStoredStyle()
  }
  watch(() => auth.userId, dress, { immediate: true })
  // The page begins with it next time, before any style is there.
  watch(
    [isDark, style],
    () =>
      requestAnimationFrame(() => {
        const { backgroundColor } = getComputedStyle(document.documentElement)
        writeStored('firstGround', backgroundColor)
      }),
    { immediate: true },
  )
}
