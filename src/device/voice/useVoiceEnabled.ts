import { computed, onMounted, ref } from 'vue'
import { readStoredFlag, writeStoredFlag } from '@/core/deviceStorage'

const storageKey = 'voiceEnabled'
const enabled = ref(true)

/** Whether people want to speak to this device: one writable choice for all screens. */
export function useVoiceEnabled() {
  onMounted(() => {
    enabled.value = readStoredFlag(storageKey, enabled.value)
  })
  return computed({
    get: () => enabled.value,
    set(on) {
      enabled.value = on
      writeStoredFlag(storageKey, on)
    },
  })
}
