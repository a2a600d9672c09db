const storageKey = 'morenta_voice_debug'

/** Off with "0" stored in the device. */
export function voiceDebugOn(): boolean {
  return storedSwitch() !== '0'
}

/**
 * Only with "1" stored: what people say holds guests' names and telephone numbers, and the tablet's
 * console is open to everybody who works at it.
 */
export function voiceWordsLogged(): boolean {
  return storedSwitch() === '1'
}

/** One console line on what the microphone and the recogniser do. */
export function voiceLog(...parts: unknown[]) {
  if (voiceDebugOn()) console.info('[voice]', ...parts)
}

function storedSwitch(): string | null {
  try {
    return localStorage.getItem(storageKey)
  } catch {
    return null
  }
}
