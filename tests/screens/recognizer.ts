/** What the browser's recogniser is to the page; `say` is the person who speaks. */
export class FakeRecognizer extends EventTarget {
  /** Those that have begun, the last one last. */
  static readonly started: FakeRecognizer[] = []

  lang = ''
  continuous = false
  private words = ''
  private isOver = false

  start() {
    FakeRecognizer.started.push(this)
  }

  /** Ends by itself after a phrase, unless it listens to a longer text. */
  say(words: string, isFinal = true) {
    this.words = isFinal ? '' : words
    const heard = Object.assign([{ transcript: words, confidence: 0.9 }], { isFinal })
    this.dispatchEvent(Object.assign(new Event('result'), { resultIndex: 0, results: [heard] }))
    if (isFinal && !this.continuous) this.end()
  }

  fail(error: string) {
    this.dispatchEvent(Object.assign(new Event('error'), { error }))
    this.end()
  }

  stop() {
    setTimeout(() => {
      if (this.words) this.say(this.words)
      this.end()
    })
  }

  abort() {
    setTimeout(() => !this.isOver && this.fail('aborted'))
  }

  private end() {
    if (this.isOver) return
    this.isOver = true
    this.dispatchEvent(new Event('end'))
  }
}

/** Gives the page a recogniser. Load the code under test after this. */
export function installRecognizer() {
  Object.assign(globalThis, { SpeechRecognition: FakeRecognizer })
}

/** Speaks into whatever listens now. */
export function say(words: string, isFinal = true) {
  const listening = FakeRecognizer.started.at(-1)
  if (!listening) throw new Error('Nothing listens')
  listening.say(words, isFinal)
}
