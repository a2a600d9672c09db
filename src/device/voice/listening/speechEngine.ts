export interface SpeechOptions {
  /** Such as "pl-PL". */
  lang: string
  /** Goes on after a pause. */
  continuous: boolean
  /** Reports words before their phrase is complete. */
  interimResults: boolean
}

export interface SpeechReport {
  onResult(text: string, isFinal: boolean): void
  onError(code: string): void
  onEnd(): void
}

/** One listening, by the browser's recogniser or by that of the phone shell. */
export interface SpeechEngine {
  start(): void
  /** Ends it and keeps what was heard. */
  stop(): void
  abort(): void
}
