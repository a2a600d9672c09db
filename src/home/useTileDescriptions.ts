import { ref, watch } from 'vue'
import { readStored, writeStored } from '@/core/deviceStorage'

const storageKey = 'morenta_tile_desc'
const shown = ref(readStored(storageKey) !== 'off')
watch(shown, (on) => writeStored(storageKey, on ? 'on' : 'off'))

/** Whether tiles say what they are for: whoever knows them sees more of them without it. */
export function useTileDescriptions() {
  return shown
}
