import { onBeforeUnmount, watch } from 'vue'
import { useAuthStore } from '@/core/session/auth'
import { canListenContinuously } from '../listening/canListenContinuously'
import { dictationActive } from './dictationState'
import { useSilenceStop } from '../listening/useSilenceStop'
import { useSpeechRecognition } from '../listening/useSpeechRecognition'

/** Takes down what somebody says, in the language in which they use the application. */
export function useDictation() {
  const auth = useAuthStore()
  const recognition = useSpeechRecognition()
  const { isListening, interimText, finalText, start, stop, abort } = recognition
  const silence = useSilenceStop({
    listening: isListening,
    interim: interimText,
    final: finalText,
    stop,
  })
  let isLongText = false

  /** One phrase; or a long text with pauses, until which is complete nothing is saved or sent. */
  async function dictate(onPhrase: (text: string) => void, longText = false) {
    if (isListening.value) return
    isLongText = longText
    const continuous = longText && canListenContinuously()
    await start({ lang: auth.language || 'pl', continuous, onPhrase })
    if (continuous && isListening.value) silence.arm()
  }

  watch(
    isListening,
    (listens) => {
      if (isLongText) dictationActive.value = listens
    },
    // Another field may begin to listen in the very moment in which this one ends.
    { flush: 'sync' },
  )
  onBeforeUnmount(abort)

  return { ...recognition, dictate }
}
