/*
 * Mirrors the open help in a class on the root element and a handler for the back button. The
 * cleanup undoes both when the help closes or the watcher stops.
 */
import { watch } from 'vue'
import { onBackButton } from '@/core/boot/backButton'
import { helpPanel } from './helpPanel'

/** What the rest of the application notices of the open help. */
export function useHelpPresence() {
  watch(
    () => helpPanel.open,
    (isOpen, _, onCleanup) => {
      if (!isOpen) return
      const { classList } = document.documentElement
      const releaseBackButton = onBackButton(() => (helpPanel.open = false))
      classList.add('help-open')
      onCleanup(() => {
        classList.remove('help-open')
        releaseBackButton()
      })
    },
    { immediate: true },
  )
}
