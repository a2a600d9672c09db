import { shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { LiveEventType } from '@/core/live/events'
import { isAlike } from '@/core/keepUnchanged'
import { onSessionReset } from '@/core/session/sessionReset'
import type { OnboardingState } from './records'

/** What was read last, by whom ever: the list and the button below it must not disagree. */
const latest = shallowRef<OnboardingState>()
onSessionReset(() => (latest.value = undefined))

interface OnboardingOptions {
  follows: readonly LiveEventType[]
  /** It is asked for on every page, and nobody waits for it. */
  inBackground?: boolean
  onAsk?: () => void
}

/** How far the venue is on its way to the first guest. */
export function useOnboarding({ follows, inBackground, onAsk }: OnboardingOptions) {
  const reading = useLiveAnswer(
    () => {
      onAsk?.()
      const options = { silentBackground: !!inBackground }
      return apiCall<OnboardingState>('/venue/onboarding', options)
    },
    { follows },
  )
  watch(reading.answer, (state) => (latest.value = state ?? latest.value))
  watch(latest, (state) => {
    if (state && !isAlike(state, reading.answer.value)) reading.show(state)
  })
  return reading
}
