import { readStored } from '@/core/deviceStorage'

const storageKey = 'morenta_voice_debug'

/** Off with "0" stored in the device. */
function voiceDebugOn(): boolean {
  return readStored(storageKey) !== '0'
}

/**
 * Only with "1" stored: what people say holds guests' names and telephone numbers, and the tablet's
 * console is open to everybody who works at it.
 */
export function voiceWordsLogged(): boolean {
  return readStored(storageKey) === '1'
}

/** One console line on what the microphone and the recogniser do. */
export function voiceLog(...parts: unknown[]) {
  if (voiceDebugOn()) console.info('[voice]', ...parts)
}
