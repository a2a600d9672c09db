import { onScopeDispose, readonly, ref, watch } from 'vue'
import { useTextToSpeech } from './useTextToSpeech'

/** Reads one screen's texts aloud, and knows whether it is this screen that speaks. */
export function useReadAloud() {
  const { speak, stop, speaking } = useTextToSpeech()
  const isReading = ref(false)

  async function read(text: string, lang: string) {
    isReading.value = true
    const wasSpoken = await speak(text, lang)
    // Stopped while the voice was still being looked for.
    if (wasSpoken && !isReading.value) void stop()
    // In a browser the words have only begun by now; their end is heard below.
    if (!speaking.value) isReading.value = false
  }

  function stopReading() {
    if (!isReading.value) return
    isReading.value = false
    void stop()
  }

  watch(speaking, (speaks) => {
    if (!speaks) isReading.value = false
  })
  onScopeDispose(stopReading)

  return { isReading: readonly(isReading), read, stopReading }
}
