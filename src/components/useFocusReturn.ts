import { watch } from 'vue'

/** Whoever works with the keyboard goes on where they were, once what was opened is closed. */
export function useFocusReturn(isOpen: () => boolean) {
  watch(
    isOpen,
    (opened, _, onCleanup) => {
      const opener = document.activeElement
      if (!opened || !(opener instanceof HTMLElement)) return
      onCleanup(() => opener.focus({ preventScroll: true }))
    },
    { immediate: true },
  )
}
