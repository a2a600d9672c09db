import { canListenContinuously } from './canListenContinuously'
import { microphonePermission } from './microphonePermission'

const releaseDelay = 4000

let opened: Promise<MediaStream | null> | undefined
let releaseTimer: ReturnType<typeof setTimeout> | undefined
let keepWarm = false

/**
 * Opens the page's one microphone beside the recogniser and leaves it open for a while, so that the
 * next sentence doesn't wait for it. Phones and tablets let only one listen at a time: there the
 * recogniser would hear nothing.
 */
export function openMicrophone() {
  clearTimeout(releaseTimer)
  if (opened || !canListenContinuously()) return
  const audio = { echoCancellation: false, noiseSuppression: false, autoGainControl: false }
  opened = navigator.mediaDevices?.getUserMedia({ audio }).catch(() => null)
}

/** Closes the microphone soon, unless a field that may want it is on screen. */
export function scheduleMicrophoneRelease() {
  clearTimeout(releaseTimer)
  if (!keepWarm) releaseTimer = setTimeout(releaseMicrophone, releaseDelay)
}

export function setKeepWarm(on: boolean) {
  keepWarm = on
  if (!on) scheduleMicrophoneRelease()
  // A question for the permission comes only when somebody wants to speak.
  else if (microphonePermission.value === 'granted') openMicrophone()
}

async function releaseMicrophone() {
  const stream = opened
  opened = undefined
  for (const track of (await stream)?.getTracks() ?? []) track.stop()
}
