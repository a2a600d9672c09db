/*
 * Speaks a greeting about the steps left, by itself at a first touch or when the caller uses say.
 * The watch waits until the orb is shown and then listens for one touch, at which greet checks
 * voice, tab and day before it speaks. Marks in the device's and the tab's storage keep it from
 * greeting again, and the stored count lets the next greeting tell what was done since.
 */
import { onScopeDispose, watch, type ComputedRef } from 'vue'
import { readStored, writeStored } from '@/core/deviceStorage'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { useTextToSpeech } from '@/device/voice/speaking/useTextToSpeech'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useVoiceEnabled } from '@/device/voice/useVoiceEnabled'
import { greetingText, stepsLeft } from './greeting'
import type { OrbView } from './orbView'

const tabKey = 'morentaOrbGreeted'

/** Says once a day what is left, at the first touch: before it, no browser lets a page speak. */
export function useOrbGreeting(view: ComputedRef<OrbView>, nextTitle: ComputedRef<string>) {
  const labels = useLabels()
  const auth = useAuthStore()
  const voiceEnabled = useVoiceEnabled()
  const { primeSpeech, speak } = useTextToSpeech()
  const leftKey = () => `morentaGreetLeft:${auth.userId ?? 'x'}`

  function say() {
    const before = readStored(leftKey())
    const text = greetingText(labels, {
      firstName: auth.userFirstName,
      isOwner: auth.venueRole === 'owner',
      view: view.value,
      nextTitle: nextTitle.value,
      leftBefore: before === null ? null : Number(before),
    })
    primeSpeech()
    void speak(text, speechLangTag(auth.language || 'pl'))
  }

  function greet() {
    primeSpeech()
    if (!voiceEnabled.value || view.value.mode === 'hidden') return
    // The day is counted in UTC, not in local time.
    const day = new Date().toISOString().slice(0, 10)
    const dayKey = `morentaGreeted:${auth.userId ?? 'x'}:${day}`
    if (greetedInTab() || readStored(dayKey) === '1') return
    writeStored(dayKey, '1')
    say()
    // Written after say, which reads the count of last time: 7 before and 5 now are told as 2
    // gone.
    writeStored(leftKey(), String(stepsLeft(view.value)))
  }

  const stop = watch(
    () => view.value.mode !== 'hidden',
    (isShown) => {
      if (!isShown) return
      addEventListener('pointerdown', greet, { once: true })
      // With immediate the callback can run before watch has returned and stop is set, so stopping
      // waits for a microtask.
      queueMicrotask(() => stop())
    },
    { immediate: true },
  )
  // If the scope ends before a touch, the listener would otherwise stay behind and still greet.
  onScopeDispose(() => removeEventListener('pointerdown', greet))

  return { say }
}

/** Whether this tab has greeted before; from now on it has. */
function greetedInTab(): boolean {
  try {
    if (sessionStorage.getItem(tabKey) === '1') return true
    sessionStorage.setItem(tabKey, '1')
  } catch {
    // The day's own mark still holds.
  }
  return false
}
