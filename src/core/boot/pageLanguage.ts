import { watch } from 'vue'
import { chosenNumberLocale } from '../i18n/numbers'
import { useAuthStore } from '../session/auth'

/** Britain's English stands for all of it: it writes numbers and days as the venues do. */
export function pageLanguage(language: string): string {
  const code = language.toLowerCase() || 'pl'
  return code === 'en' ? 'en-GB' : code
}

/** Tells browsers and screen readers what language the page speaks. */
export function followPageLanguage() {
  const auth = useAuthStore()
  watch(
    () => pageLanguage(auth.language),
    (language) => {
      document.documentElement.lang = language
      chosenNumberLocale.value = language
    },
    { immediate: true, flush: 'sync' },
  )
}
