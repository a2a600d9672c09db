import { onScopeDispose, ref } from 'vue'
import { useRouter } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import type { OnboardingState, OnboardingStep } from '@/venue/start/records'

const promptedKey = 'morenta:setupPrompted'

/** Where the owner goes on with setting up the venue; nowhere when guests can come. */
export function nextSetupPage({
  onboardingDone,
  basicsDone,
  steps,
}: Pick<OnboardingState, 'onboardingDone' | 'basicsDone'> & {
  steps: Pick<OnboardingStep, 'key' | 'done'>[]
}) {
  if (onboardingDone) return undefined
  const channels = steps.find(({ key }) => key === 'channels')
  if (channels && !channels.done) return '/owner/setup-channels'
  return basicsDone ? undefined : '/owner/setup'
}

/**
 * Reminds the owner of an unfinished setup: the first time in a browser tab by going there at once,
 * afterwards by a link.
 */
export function useSetupNudge() {
  const auth = useAuthStore()
  const router = useRouter()
  const setupDone = ref(false)
  const setupPage = ref<string>()

  let left = false
  onScopeDispose(() => (left = true))

  async function ask() {
    const state = await apiCall<OnboardingState>('/venue/onboarding', { silentBackground: true })
    // An answer that comes late must not take the owner away from another page.
    if (left) return
    setupDone.value = state.onboardingDone
    if (auth.isPlatformAdmin) return
    setupPage.value = nextSetupPage(state)
    if (setupPage.value && firstTimeInTab()) await router.push(setupPage.value)
  }
  // Without an answer there is nothing to remind of.
  ask().catch(() => {})

  return { setupDone, setupPage }
}

function firstTimeInTab(): boolean {
  try {
    if (sessionStorage.getItem(promptedKey)) return false
    sessionStorage.setItem(promptedKey, '1')
    return true
  } catch {
    // A browser that bars its storage would send the owner there every time.
    return false
  }
}
