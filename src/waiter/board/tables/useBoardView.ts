/*
 * Offers one writable value, plan or list. A choice stored on the device wins over the screen
 * width, which decides only while there is none.
 */
import { computed, onScopeDispose, ref } from 'vue'
import { readStored, writeStored } from '@/core/deviceStorage'

export type BoardView = 'plan' | 'list'

const storageKey = 'waiterBoardView'

/** How this device shows the tables: as chosen, else what suits the width of its screen. */
export function useBoardView() {
  const chosen = ref(readChoice())
  const narrow = matchMedia('(width < 600px)')
  const isNarrow = ref(narrow.matches)
  const follow = () => (isNarrow.value = narrow.matches)
  narrow.addEventListener('change', follow)
  // The media query would otherwise keep calling `follow` after the scope is gone.
  onScopeDispose(() => narrow.removeEventListener('change', follow))

  return computed<BoardView>({
    get: () => chosen.value ?? (isNarrow.value ? 'list' : 'plan'),
    set(view) {
      chosen.value = view
      writeStored(storageKey, view)
    },
  })
}

/**
 * Any other stored value counts as no choice.
 */
function readChoice(): BoardView | undefined {
  const stored = readStored(storageKey)
  return stored === 'plan' || stored === 'list' ? stored : undefined
}
