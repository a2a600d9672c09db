import { computed, ref } from 'vue'
import { microphonePermission } from '../listening/microphonePermission'
import { canRecognizeSpeech } from '../listening/recognitionConstructor'

/** Whether people speak to this device: somebody is signed in and wants voice input. */
export const voiceInputOn = ref(false)

/** Speaking takes the place of the system keyboard; where nobody can be heard, it opens as ever. */
export const keyboardHidden = computed(
  () => voiceInputOn.value && canRecognizeSpeech() && microphonePermission.value !== 'denied',
)

/** The floating microphone is on screen, so fields need no microphone of their own. */
export const floatingMicActive = ref(false)

/** A field that the floating microphone drives is listening. */
export const dictationFieldListening = ref(false)

/**
 * A long text is still being dictated. Whatever saves or sends it waits: the last sentence would
 * be missing.
 */
export const dictationActive = ref(false)
