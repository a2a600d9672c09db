import { ref, watch } from 'vue'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useTask } from '@/core/api/useTask'
import type { Labels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'

/**
 * The one step that can't be taken back: guests see the venue. `isOpen` says whether they do, and
 * `reload` reads it anew.
 */
export function useVenueOpening(isOpen: () => boolean, reload: () => unknown) {
  const auth = useAuthStore()
  const asking = ref(false)
  const { running: opening, error, begin, run } = useTask(refusalText)
  const { write } = createRepeatableWrite()

  /** Also when somebody else was faster: then the server refuses, and nothing is missing. */
  watch(isOpen, (isDone) => {
    if (!isDone) return
    auth.venueOpen = true
    asking.value = false
  })

  function ask() {
    begin()
    asking.value = true
  }

  async function openVenue() {
    if (!(await run(() => write('/venue/open')))) {
      // Somebody may have taken back a step meanwhile.
      await reload()
      return
    }
    auth.venueOpen = true
    asking.value = false
    await reload()
  }

  return { asking, opening, error, ask, openVenue }
}

/** The code's own text is the beginning of a sentence that ends with a number. */
function refusalText(labels: Labels, failure: unknown): string {
  const isTooEarly = failure instanceof Error && failure.message === 'START_MIN_LEFT'
  return isTooEarly ? labels.START_NOT_YET : errorText(labels, failure)
}
