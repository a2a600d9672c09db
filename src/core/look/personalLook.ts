import { watch } from 'vue'
import { useAuthStore } from '../session/auth'
import { useThemeMode } from './themeMode'
import { useUiStyle } from './uiStyle'

/** Dresses the page as the person who works at it likes it, again whenever another one takes over. */
export function followPersonalLook() {
  const auth = useAuthStore()
  const { applyStoredTheme } = useThemeMode()
  const { applyStoredStyle } = useUiStyle()

  function dress() {
    applyStoredTheme()
    applyStoredStyle()
  }
  watch(() => auth.userId, dress, { immediate: true })
}
