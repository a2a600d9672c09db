/*
 * Listens for function keys pressed with Ctrl and sets the style at the matching place in STYLES.
 */
import { useUiStyle } from '@/core/look/uiStyle'
import { onWindowEvent } from '@/core/onWindowEvent'

const firstKey = 4

/** Ctrl+F4 to Ctrl+F8 choose among the looks. */
export function useStyleShortcuts() {
  const { STYLES, setStyle } = useUiStyle()
  onWindowEvent('keydown', (event) => {
    const number = Number(/^F(\d)$/.exec(event.key)?.[1])
    // F5 gives index 1; a key without a style passes through untouched.
    const style = event.ctrlKey ? STYLES[number - firstKey] : undefined
    if (!style) return
    event.preventDefault()
    setStyle(style)
  })
}
