import { ref, type Ref } from 'vue'
import { repeatEvery } from '../repeatEvery'
import { deviceDay } from './days'

/** Today on this device's calendar, also on a page that stands open over midnight. */
export function useDeviceDay(): Readonly<Ref<string>> {
  const today = ref(deviceDay())
  repeatEvery(30_000, () => (today.value = deviceDay()))
  return today
}
