/*
 * Applies the stored theme at once, reads theme and style again whenever the user id changes, and
 * maps function keys to entries of STYLES.
 */
import { watch } from 'vue'
import { useThemeMode } from '@/core/boot/themeMode'
import { useUiStyle } from '@/core/boot/uiStyle'
import { useAuthStore } from '@/core/session/auth'

const firstStyleKey = 4

/** Theme and style follow the person; Ctrl+F4 to Ctrl+F8 choose among the styles. */
export function useAppearance() {
  const auth = useAuthStore()
  const { applyStoredTheme } = useThemeMode()
  const { STYLES, setStyle, applyStoredStyle } = useUiStyle()

  applyStoredTheme()
  watch(
    () => auth.userId,
    () => {
      applyStoredTheme()
      applyStoredStyle()
    },
  )
  addEventListener('keydown', (event) => {
    const number = Number(/^F(\d)$/.exec(event.key)?.[1])
    // F4 gives index 0 and F8 index 4. Other keys give NaN or an index without a style, so they
    // keep their usual effect.
    const style = event.ctrlKey ? STYLES[number - firstStyleKey] : undefined
    if (!style) return
    event.preventDefault()
    setStyle(style)
  })
}
