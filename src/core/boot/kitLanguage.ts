import { watch } from 'vue'
import type { LocaleMessages } from 'vuetify'
import { useAuthStore } from '../session/auth'
import { uiKit } from '../look/uiKit'

/** The control kit's own texts (empty lists, paging, closing); Polish and English it brings along. */
const kitTexts: Record<string, () => Promise<{ default: LocaleMessages }>> = {
  cs: () => import('vuetify/lib/locale/cs.js'),
  de: () => import('vuetify/lib/locale/de.js'),
  es: () => import('vuetify/lib/locale/es.js'),
  fr: () => import('vuetify/lib/locale/fr.js'),
  it: () => import('vuetify/lib/locale/it.js'),
  nl: () => import('vuetify/lib/locale/nl.js'),
  pt: () => import('vuetify/lib/locale/pt.js'),
  ro: () => import('vuetify/lib/locale/ro.js'),
  ru: () => import('vuetify/lib/locale/ru.js'),
  tr: () => import('vuetify/lib/locale/tr.js'),
  uk: () => import('vuetify/lib/locale/uk.js'),
}

/** Lets the control kit speak the session's language, or English where it doesn't know it. */
export function followKitLanguage() {
  const auth = useAuthStore()
  const { current, messages } = uiKit.locale

  watch(
    () => auth.language.toLowerCase() || 'pl',
    async (language, _before, onCleanup) => {
      let wanted = true
      onCleanup(() => (wanted = false))
      if (!messages.value[language]) {
        const texts = await kitTexts[language]?.().catch(() => undefined)
        if (texts) messages.value = { ...messages.value, [language]: texts.default }
      }
      if (wanted) current.value = messages.value[language] ? language : 'en'
    },
    { immediate: true },
  )
}
