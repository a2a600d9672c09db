import { isNative } from '@/core/api/device'

/** The browser's own speech recogniser, which not every browser has. */
interface Recognizer extends EventTarget {
  lang: string
  continuous: boolean
  interimResults: boolean
  maxAlternatives: number
  start(): void
  /** Ends it and keeps what was heard. */
  stop(): void
  abort(): void
}

export function recognitionConstructor(): (new () => Recognizer) | undefined {
  const page = globalThis as {
    SpeechRecognition?: new () => Recognizer
    webkitSpeechRecognition?: new () => Recognizer
  }
  return page.SpeechRecognition ?? page.webkitSpeechRecognition
}

/** Whether this device can turn speech into text at all. */
export function canRecognizeSpeech(): boolean {
  return isNative() || recognitionConstructor() !== undefined
}
