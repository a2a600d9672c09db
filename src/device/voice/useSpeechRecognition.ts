import { onScopeDispose, ref } from 'vue'
import { withTimeout } from '@/core/withTimeout'
import { browserRecognizer, type Recognizer } from './browserRecognizer'
import { speechLangTag } from './speechLangTag'
import { voiceLog } from './voiceLog'

interface ListenOptions {
  lang?: string
  /** Goes on after a pause. */
  continuous?: boolean
  interimResults?: boolean
}

/** What listens now, and when it has ended: browsers have one microphone for the whole page. */
let current: { recognizer: Recognizer; ended: Promise<void> } | undefined

/** Turns speech into text. A start ends whatever else in the page was listening. */
export function useSpeechRecognition() {
  const isSupported = browserRecognizer() !== undefined
  const isListening = ref(false)
  /** What is heard so far. */
  const interimText = ref('')
  const finalText = ref('')
  const error = ref<string | null>(null)
  let own: Recognizer | undefined
  let isGone = false

  async function start({ lang = 'pl', continuous = false, interimResults = true }: ListenOptions) {
    const Recognition = browserRecognizer()
    if (isListening.value || !Recognition) return
    isListening.value = true
    interimText.value = ''
    finalText.value = ''
    error.value = null
    own = undefined
    current?.recognizer.abort()
    if (current) await withTimeout(current.ended, 500)
    if (isGone || !isListening.value) return

    const recognizer = new Recognition()
    own = recognizer
    Object.assign(recognizer, { lang: speechLangTag(lang), continuous, interimResults })
    recognizer.addEventListener('result', (event) => {
      const { results, resultIndex } = event as SpeechRecognitionEvent
      for (const result of Array.from(results).slice(resultIndex)) {
        const text = result[0]?.transcript ?? ''
        if (result.isFinal) finalText.value = text
        interimText.value = result.isFinal ? '' : text
      }
    })
    recognizer.addEventListener('error', (event) => {
      error.value = (event as SpeechRecognitionErrorEvent).error
      voiceLog('error', error.value)
    })
    const ended = new Promise<void>((resolve) => {
      recognizer.addEventListener('end', () => {
        // A recogniser that stops in mid-sentence has still heard it.
        if (interimText.value) finalText.value = interimText.value
        interimText.value = ''
        isListening.value = false
        resolve()
      })
    })
    current = { recognizer, ended }
    try {
      recognizer.start()
    } catch {
      error.value = 'start-failed'
      isListening.value = false
    }
  }

  /** What was heard becomes the final text. */
  function stop() {
    if (own) own.stop()
    else isListening.value = false
  }

  onScopeDispose(() => {
    isGone = true
    own?.abort()
  })

  return {
    isSupported,
    isListening,
    interimText,
    finalText,
    error,
    start,
    stop,
  }
}
