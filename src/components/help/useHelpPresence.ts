import { watch } from 'vue'
import { onBackButton } from '@/core/boot/backButton'
import { helpPanel } from './helpPanel'

/** What the rest of the application notices of the open help. */
export function useHelpPresence() {
  watch(
    () => helpPanel.open,
    (isOpen, _, onCleanup) => {
      if (!isOpen) return
      const opener = document.activeElement
      const { classList } = document.documentElement
      const releaseBackButton = onBackButton(() => (helpPanel.open = false))
      classList.add('help-open')
      onCleanup(() => {
        classList.remove('help-open')
        releaseBackButton()
        // Whoever works with the keyboard goes on where they were.
        if (opener instanceof HTMLElement) opener.focus({ preventScroll: true })
      })
    },
    { immediate: true },
  )
}
