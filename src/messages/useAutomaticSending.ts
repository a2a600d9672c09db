import { computed, onScopeDispose, ref, watch, type Ref } from 'vue'
import { dictationActive } from '@/device/voice/dictation/dictationState'

const patience = 3000

/**
 * Sends a text by itself once it has stopped growing: whoever dictates has no hand free. Taking a
 * word back is no reason to wait longer.
 */
export function useAutomaticSending(
  text: Ref<string>,
  isReady: () => boolean,
  send: () => unknown,
  /** Something lies over the text: nobody could go on writing, or hold it back. */
  isCovered: () => boolean,
) {
  const isHeld = computed(() => dictationActive.value || isCovered())
  /** The text goes out in a moment, and can still be held back. */
  const isWaiting = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  function stopWaiting() {
    clearTimeout(timer)
    isWaiting.value = false
  }

  function wait() {
    stopWaiting()
    isWaiting.value = true
    timer = setTimeout(() => {
      isWaiting.value = false
      void send()
    }, patience)
  }

  watch(text, (now, before) => {
    const grew = now.trim().length > before.trim().length
    if (!grew || !isReady()) return
    if (isHeld.value) stopWaiting()
    else wait()
  })
  watch(isHeld, (held) => {
    if (held) stopWaiting()
    else if (isReady()) wait()
  })
  onScopeDispose(stopWaiting)

  return { isWaiting, stopWaiting }
}
