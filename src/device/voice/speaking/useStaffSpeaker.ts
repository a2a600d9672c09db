import { computed, ref } from 'vue'
import { readStoredFlag, writeStoredFlag } from '@/core/deviceStorage'

const storageKey = 'morentaStaffSpeaker'
const chosen = ref<boolean>()
const stored = computed(() => readStoredFlag(storageKey, true))
const speakerOn = computed(() => chosen.value ?? stored.value)

/** Whether this device reads alerts and answers aloud. Signal tones play either way. */
export function useStaffSpeaker() {
  return { speakerOn, setSpeaker, toggle: () => setSpeaker(!speakerOn.value) }
}

function setSpeaker(on: boolean) {
  chosen.value = on
  writeStoredFlag(storageKey, on)
  if (!on) globalThis.speechSynthesis?.cancel()
}
