import { watch } from 'vue'
import { useTranslationsStore } from '@/core/i18n/translations'
import { useAuthStore } from '@/core/session/auth'

/** The owner's own screens have texts that nobody else needs: they come when an owner signs in. */
export function useOwnerLabels() {
  const auth = useAuthStore()
  const translations = useTranslationsStore()
  watch(
    // A fresh map of the language replaces the owner's texts in it, so they are read again.
    () => [auth.venueRole, auth.language, translations.loads] as const,
    async ([role, language]) => {
      if (role !== 'owner') return
      const { default: ownerLabels } = await import('@/core/i18n/polish/owner.json')
      translations.registerOwnerFallback(ownerLabels)
      await translations.loadOwner(language)
    },
    { immediate: true },
  )
}
