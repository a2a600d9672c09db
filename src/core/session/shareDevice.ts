import { ref, type Ref } from 'vue'
import { readStoredFlag, writeStoredFlag } from '../deviceStorage'

const storageKey = 'shareDevice'
const shareDevice = ref(false)
let read = false

/** Whether several people share this device, such as a tablet at a station. */
export function useShareDevice(): { shareDevice: Ref<boolean>; setShareDevice(on: boolean): void } {
  if (!read) {
    read = true
    shareDevice.value = readStoredFlag(storageKey, false)
  }
  return { shareDevice, setShareDevice }
}

function setShareDevice(on: boolean) {
  shareDevice.value = on
  writeStoredFlag(storageKey, on)
}
