import { onScopeDispose } from 'vue'
import { useUiStyle } from '@/core/boot/uiStyle'

const firstKey = 4

/** Ctrl+F4 to Ctrl+F8 choose among the looks. */
export function useStyleShortcuts() {
  const { STYLES, setStyle } = useUiStyle()

  function choose(event: KeyboardEvent) {
    const number = Number(/^F(\d)$/.exec(event.key)?.[1])
    const style = event.ctrlKey ? STYLES[number - firstKey] : undefined
    if (!style) return
    event.preventDefault()
    setStyle(style)
  }

  addEventListener('keydown', choose)
  onScopeDispose(() => removeEventListener('keydown', choose))
}
