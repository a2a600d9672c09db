import { readStoredFlag } from '@/core/deviceStorage'
import { setKeepWarm } from './listening/sharedMicrophone'

let holders = 0

/** Whether this device's microphone is wanted, and who wants it kept open. */
export function useVoicePrefs() {
  const micWanted = readStoredFlag('morentaMic', true)

  /** Keeps the microphone ready until the returned function is called. */
  function holdWarm(): () => void {
    if (!micWanted) return () => undefined
    if (++holders === 1) setKeepWarm(true)
    let isHeld = true
    return () => {
      if (isHeld && --holders === 0) setKeepWarm(false)
      isHeld = false
    }
  }

  return { micWanted, holdWarm }
}
