import { computed } from 'vue'
import { personalChoice } from '../session/personalChoice'
import { uiKit } from './uiKit'

type ThemeName = 'dark' | 'light'

/** The dark or light theme, remembered on the device for each person. */
export function useThemeMode() {
  const { theme } = uiKit
  const stored = personalChoice('isDark')
  const isDark = computed(() => theme.global.name.value === 'dark')

  function show(name: ThemeName) {
    void theme.change(name)
    // The sheets of the interface styles need it on the page itself.
    document.documentElement.dataset['theme'] = name
  }

  function setTheme(name: ThemeName) {
    show(name)
    stored.save(String(name === 'dark'))
  }

  return {
    isDark,
    setTheme,
    toggleTheme: () => setTheme(isDark.value ? 'light' : 'dark'),
    /** A device never used before starts dark. */
    applyStoredTheme: () => show((stored.read() ?? 'true') === 'true' ? 'dark' : 'light'),
  }
}
