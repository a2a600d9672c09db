import { ref, type Ref } from 'vue'

const storageKey = 'shareDevice'
const shareDevice = ref(false)
let read = false

/** Whether several people share this device, such as a tablet at a station. */
export function useShareDevice(): { shareDevice: Ref<boolean>; setShareDevice(on: boolean): void } {
  if (!read) {
    read = true
    try {
      shareDevice.value = localStorage.getItem(storageKey) === '1'
    } catch {
      // Not shared, as on a new device.
    }
  }
  return { shareDevice, setShareDevice }
}

function setShareDevice(on: boolean) {
  shareDevice.value = on
  try {
    localStorage.setItem(storageKey, on ? '1' : '0')
  } catch {
    // The choice then lasts as long as the page.
  }
}
