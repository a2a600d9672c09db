import { mdiMicrophoneOff } from '@mdi/js'
import { computed, reactive, ref, watch } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { useLabels } from '@/core/i18n/labels'
import { parseSpokenNumber } from '@/device/spokenNumbers/parseSpokenNumber'
import { speechErrorLabel } from '@/device/voice/listening/speechErrorLabel'
import { useDictation } from '@/device/voice/dictation/useDictation'
import type { StockLevels } from './useStockLevels'

/** One microphone for the minimums of a whole list. */
export function useLevelDictation({ type, drop, save }: StockLevels) {
  const labels = useLabels()
  const { isSupported, isListening, interimText, error, dictate, stop } = useDictation()
  /** What is said belongs to the ingredient that it was begun for. */
  const spokenTo = ref('')
  /** The device may still be asking whether it may listen. */
  let isStarting = false
  let isGuessed = false

  function write(said: string): boolean {
    const number = parseSpokenNumber(said)
    if (number === null) return false
    type(spokenTo.value, { minQuantity: String(Math.max(0, Math.round(number))) })
    return true
  }

  watch(interimText, (said) => said && write(said) && (isGuessed = true), { flush: 'sync' })

  function take(said: string) {
    if (write(said)) save(spokenTo.value)
    else if (isGuessed) drop(spokenTo.value, ['minQuantity'])
  }

  async function listenFor(id: string) {
    if (isStarting) return
    isStarting = true
    isGuessed = false
    spokenTo.value = id
    await dictate(take)
    isStarting = false
  }

  function toggle(id: string) {
    if (!isListening.value) return void listenFor(id)
    // The ingredient before is still taking in its last words.
    if (id !== spokenTo.value) watch(isListening, () => listenFor(id), { once: true })
    stop()
  }

  watch(error, (code) => {
    const label = speechErrorLabel(code)
    if (!label) return
    const look = { color: 'warning', icon: mdiMicrophoneOff, timeout: 3500 } as const
    showNotice({ ...look, kind: 'microphone', text: labels[label] })
  })

  return reactive({
    isSupported,
    toggle,
    /** The ingredient whose minimum is being said. */
    listeningFor: computed(() => (isListening.value ? spokenTo.value : undefined)),
  })
}

export type LevelDictation = ReturnType<typeof useLevelDictation>
