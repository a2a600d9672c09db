import { computed } from 'vue'
import { useAuthStore } from '../session/auth'
import { uiKit } from './uiKit'

type ThemeName = 'dark' | 'light'

/** The dark or light theme, remembered on the device for each person. */
export function useThemeMode() {
  const auth = useAuthStore()
  const { theme } = uiKit

  function storageKey() {
    return auth.userId ? `isDark:${auth.userId}` : 'isDark'
  }

  function setTheme(name: ThemeName) {
    theme.change(name)
    localStorage.setItem(storageKey(), String(name === 'dark'))
  }

  /** A device never used before starts dark. */
  function applyStoredTheme() {
    const stored = localStorage.getItem(storageKey()) ?? localStorage.getItem('isDark')
    theme.change(stored === null || stored === 'true' ? 'dark' : 'light')
  }

  return {
    isDark: computed(() => theme.global.name.value === 'dark'),
    setTheme,
    toggleTheme: () => setTheme(theme.global.name.value === 'dark' ? 'light' : 'dark'),
    applyStoredTheme,
  }
}
