/*
 * Checks at intervals how long ago the last words came and calls stop once the limit is passed;
 * arm starts the checks anew.
 */
import { onScopeDispose, watch, type Ref } from 'vue'

const checkEvery = 250
const pauseLimit = 2000
/** People think before they begin. */
const beginningLimit = 8000

interface Silence {
  listening: Ref<boolean>
  interim: Ref<string>
  final: Ref<string>
  stop: () => void
}

/** Ends a listening that would go on through every pause. */
export function useSilenceStop({ listening, interim, final, stop }: Silence) {
  let timer: ReturnType<typeof setInterval> | undefined
  let hasHeard = false
  let lastWords = 0

  function arm() {
    disarm()
    hasHeard = false
    lastWords = Date.now()
    timer = setInterval(() => {
      // With words at 3100 ms after arming, the check at 5000 sees 1900 and waits, and the one at
      // 5250 stops.
      if (Date.now() - lastWords < (hasHeard ? pauseLimit : beginningLimit)) return
      disarm()
      stop()
    }, checkEvery)
  }

  function disarm() {
    clearInterval(timer)
  }

  watch([interim, final], (texts) => {
    // Clearing the texts also triggers this watcher, but isn't speech.
    if (!texts.some((text) => text.trim())) return
    hasHeard = true
    lastWords = Date.now()
  })
  watch(listening, (listens) => !listens && disarm())
  onScopeDispose(disarm)

  return { arm, disarm }
}
