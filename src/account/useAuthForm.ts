/*
 * Holds what is typed for signing in and for registering, checks it, sends it and writes the reply
 * into the session store. The two forms live side by side, so a change of tab loses nothing typed.
 * submit() leads the way: check, call, session, then onSuccess. A registration whose address is
 * taken ends on the sign-in tab instead.
 */
import { computed, nextTick, reactive, ref, watch } from 'vue'
import { ApiError } from '@/core/api/errors'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { login, register } from '@/core/session/calls'
import type { Gender, SignInReply } from '@/core/session/records'
import { authErrorText } from './authErrorText'
import { usePasswordMinLength } from './usePasswordMinLength'

export type AuthTab = 'login' | 'register'

type FieldErrors = Partial<Record<'email' | 'password' | 'firstName' | 'gender', string>>

const emailForm = /^[^\s@]+@[^\s@]+\.[^\s@]+$/

/**
 * Signing in and creating an account: what was typed, what is wrong with it, and the calls.
 * `onSuccess` runs at once: the form's page may make room for the next one in the same moment.
 */
export function useAuthForm(
  initialTab: AuthTab,
  lockedEmail: () => string,
  onSuccess: (userId: string, tab: AuthTab) => void,
) {
  const labels = useLabels()
  const auth = useAuthStore()
  const passwordMinLength = usePasswordMinLength()

  const tab = ref(initialTab)
  const forms = reactive({
    login: { email: '', password: '' },
    register: { email: '', password: '', firstName: '', gender: null as Gender | null },
  })
  const form = computed(() => forms[tab.value])
  const busy = ref(false)
  const error = ref('')
  const fieldErrors = ref<FieldErrors>({})

  watch(
    [tab, lockedEmail],
    () => {
      // A locked address goes into both forms, again at each change of tab; without one, what was
      // typed stays.
      if (lockedEmail()) forms.login.email = forms.register.email = lockedEmail()
    },
    { immediate: true },
  )
  // Typing in either form clears the message of the last call, while the marks at the fields stay
  // until the next submit or another tab.
  watch([tab, forms], () => (error.value = ''))
  watch(tab, () => (fieldErrors.value = {}))

  // A field that is fine adds no key, because spreading false adds nothing; submit() relies on
  // that when it counts the keys. The first name counts without outer spaces: " A " has one letter
  // and is too short.
  function findErrors(): FieldErrors {
    const { email, password } = form.value
    const { firstName, gender } = forms.register
    return {
      ...(!emailForm.test(email.trim()) && { email: labels.EMAIL_INVALID }),
      ...(!password && { password: labels.PASSWORD_REQUIRED }),
      ...(tab.value === 'register' && {
        ...(firstName.trim().length < 2 && { firstName: labels.FIRST_NAME_TOO_SHORT }),
        ...(!gender && { gender: labels.GENDER_REQUIRED }),
      }),
    }
  }

  /** Signs in or creates the account. */
  async function submit() {
    if (busy.value) return
    fieldErrors.value = findErrors()
    if (Object.keys(fieldErrors.value).length) return
    // The tab may change while the call is under way, and onSuccess must hear which form was sent.
    const submitted = tab.value
    busy.value = true
    error.value = ''
    try {
      const reply = await send()
      // The session has to stand before onSuccess, which may lead straight to a page that reads
      // it.
      auth.setLoggedIn(reply.user.id)
      auth.setActiveVenue(reply.activeVenueId ?? null, reply.venueRole ?? null)
      onSuccess(reply.user.id, submitted)
    } catch (failure) {
      if (tab.value === 'register' && isEmailTaken(failure)) await offerSignIn()
      else error.value = textOf(failure)
    } finally {
      busy.value = false
    }
  }

  function send(): Promise<SignInReply> {
    const { gender, ...fields } = forms.register
    // findErrors() has just made sure of the gender; the check here narrows its type from null.
    if (tab.value === 'register' && gender) return register({ ...fields, gender })
    return login(forms.login.email, forms.login.password)
  }

  function textOf(failure: unknown): string {
    const fallback = tab.value === 'login' ? 'LOGIN_ERROR' : 'REGISTER_ERROR'
    return authErrorText(labels, failure, fallback, passwordMinLength.value)
  }

  /** The address has an account already: one step back, with the address filled in. */
  async function offerSignIn() {
    // The password isn't carried over: the existing account may have another one.
    forms.login = { email: forms.register.email, password: '' }
    tab.value = 'login'
    // The change of the tab clears its message first.
    await nextTick()
    error.value = labels.EMAIL_TAKEN_LOGIN
  }

  return { tab, forms, form, busy, error, fieldErrors, passwordMinLength, submit }
}

/**
 * A conflict over the name within the venue is also a 409, but signing in wouldn't solve it; every
 * other 409 counts as a taken address.
 */
function isEmailTaken(failure: unknown): boolean {
  return (
    failure instanceof ApiError &&
    failure.statusCode === 409 &&
    failure.message !== 'NAME_TAKEN_IN_VENUE'
  )
}
