import { onScopeDispose, watch, watchEffect } from 'vue'
import { isNative } from '@/core/api/device'
import { useAuthStore } from '@/core/session/auth'
import { keyboardHidden, voiceInputOn } from '@/device/voice/dictation/dictationState'
import { releaseSoftKeyboard, suppressSoftKeyboard } from '@/device/voice/dictation/softKeyboard'
import { useVoiceEnabled } from '@/device/voice/useVoiceEnabled'

/** Lets people speak instead of typing for as long as they are signed in and want to. */
export function useVoiceInput() {
  const auth = useAuthStore()
  const isWanted = useVoiceEnabled()

  watchEffect(() => {
    voiceInputOn.value = auth.isLoggedIn && isWanted.value
  })
  watch(
    keyboardHidden,
    (isHidden) => {
      if (isHidden) suppressSoftKeyboard({ native: isNative() })
      else releaseSoftKeyboard()
    },
    { immediate: true },
  )
  onScopeDispose(releaseSoftKeyboard)
}
