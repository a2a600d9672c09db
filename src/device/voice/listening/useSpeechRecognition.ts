import { onScopeDispose, ref } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'
import { microphonePermission } from './microphonePermission'
import { canRecognizeSpeech } from './recognitionConstructor'
import type { SpeechEngine, SpeechOptions } from './speechEngine'
import { speechLangTag } from '../speechLangTag'
import { acquire } from './speechSession'

interface ListenOptions extends Partial<SpeechOptions> {
  /**
   * Hears every phrase as soon as it is complete. What a phrase belongs to is decided here, when it
   * is begun, and not by what has the focus when it ends.
   */
  onPhrase?: (text: string) => void
}

interface Listening {
  session?: SpeechEngine | undefined
}

/** Turns speech into text. A start ends whatever else in the page was listening. */
export function useSpeechRecognition() {
  const isSupported = canRecognizeSpeech()
  const isListening = ref(false)
  /** What is heard so far. */
  const interimText = ref('')
  /** The last complete phrase. */
  const finalText = ref('')
  const error = ref<string | null>(null)

  /** From the start to the end; another object for each time. */
  let listening: Listening | undefined

  async function start(options: ListenOptions = {}) {
    if (listening) return
    const own: Listening = {}
    listening = own
    interimText.value = ''
    finalText.value = ''
    error.value = null
    const { lang = 'pl', continuous = false, interimResults = true, onPhrase } = options

    function take(phrase: string) {
      interimText.value = ''
      finalText.value = phrase
      onPhrase?.(phrase)
    }

    own.session = await acquire(
      { lang: speechLangTag(lang), continuous, interimResults },
      {
        onResult(text, isFinal) {
          if (listening !== own) return
          microphonePermission.value = 'granted'
          if (isFinal) take(text)
          else interimText.value = text
        },
        onError(code) {
          if (listening !== own) return
          error.value = code
          if (cannotListen(code)) microphonePermission.value = 'denied'
        },
        onEnd() {
          if (listening !== own) return
          // A recogniser that stops in mid-sentence has still heard it.
          if (interimText.value) take(interimText.value)
          finish()
        },
      },
    )
    // Stopped while the one before was still ending.
    if (listening !== own) own.session?.abort()
    else if (own.session) isListening.value = true
    else {
      error.value = 'not-supported'
      finish()
    }
  }

  function finish() {
    listening = undefined
    isListening.value = false
    interimText.value = ''
  }

  /** What was heard becomes the final text. */
  function stop() {
    if (listening?.session) listening.session.stop()
    else finish()
  }

  /** Ends it at once and forgets the phrase that was begun. */
  function abort() {
    const session = listening?.session
    finish()
    session?.abort()
  }

  onScopeDispose(abort)
  // Nothing that one person began to say is done in the name of the next.
  onScopeDispose(onSessionReset(abort))

  return { isSupported, isListening, interimText, finalText, error, start, stop, abort }
}

/** People type, then, until the device says otherwise. */
function cannotListen(code: string): boolean {
  return ['not-allowed', 'service-not-allowed', 'audio-capture'].includes(code)
}
