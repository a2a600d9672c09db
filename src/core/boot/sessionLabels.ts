import { watch } from 'vue'
import { useTranslationsStore } from '../i18n/translations'
import { useAuthStore } from '../session/auth'
import { withTimeout } from '../withTimeout'
import { afterFirstScreen } from './firstScreen'
import { onReturn } from './phoneShell'

const labelsAge = 10 * 60_000
/** Without its remembered texts the page begins in Polish (ms). */
const longestWait = 1000

/**
 * Shows the texts that the device remembers and keeps them fresh: on every change of the language,
 * and when somebody comes back after a while. Settles with the remembered ones.
 */
export async function startLabels() {
  const auth = useAuthStore()
  const translations = useTranslationsStore()

  watch(
    () => auth.language,
    async (language) => {
      if (!translations.maps[language]) await translations.loadFromCache(language)
      await translations.load(language)
    },
  )
  refreshOnReturn(() => translations.load(auth.language))
  // A language chosen without a network comes as soon as it can be had.
  for (const back of ['online', 'morenta:server-back', 'morenta:sse:reconnected']) {
    addEventListener(
      back,
      () => translations.maps[auth.language] || translations.load(auth.language),
    )
  }

  await withTimeout(translations.loadFromCache(auth.language), longestWait)
  const load = () => translations.load(auth.language)
  // Polish comes with the application, and a language that was used here is remembered.
  const isKnown = auth.language === 'pl' || translations.maps[auth.language]
  void (isKnown ? afterFirstScreen(load) : load())
}

function refreshOnReturn(refresh: () => unknown) {
  let refreshedAt = Date.now()
  onReturn(() => {
    if (Date.now() - refreshedAt < labelsAge) return
    refreshedAt = Date.now()
    refresh()
  })
}
