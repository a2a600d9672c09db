/** The browser's own speech recogniser, which not every browser has. */
export interface Recognizer extends EventTarget {
  start(): void
  /** Ends it and keeps what was heard. */
  stop(): void
  abort(): void
}

export function browserRecognizer(): (new () => Recognizer) | undefined {
  const page = globalThis as {
    SpeechRecognition?: new () => Recognizer
    webkitSpeechRecognition?: new () => Recognizer
  }
  return page.SpeechRecognition ?? page.webkitSpeechRecognition
}
