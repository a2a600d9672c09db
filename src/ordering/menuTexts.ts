import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'

interface MenuTranslations {
  items?: Record<string, { name?: string; description?: string }>
  categories?: Record<string, { name?: string }>
  /** The server still translates. */
  pending?: boolean
  limited?: boolean
}

/** Seconds after which a translation that was still in the making is asked for again. */
const retryDelays = [2, 5, 10, 20, 30, 45, 60]

/**
 * Names and descriptions of the menu in the reader's language. `base` is the path before the
 * menu's own; an empty one means that the menu is read as it was written.
 */
export function useMenuI18n(base: () => string) {
  const auth = useAuthStore()
  const texts = shallowRef<MenuTranslations>({})
  const pending = ref(false)
  const limited = ref(false)
  const language = () => (auth.contentLang || auth.language).toLowerCase()

  let newest = 0
  let retry: ReturnType<typeof setTimeout> | undefined

  async function load(attempt = 0) {
    clearTimeout(retry)
    const asked = ++newest
    if (!base() || !language()) return
    let reply: MenuTranslations
    try {
      const path = `${base()}/menu/i18n`
      reply = await apiCall(path, { query: { lang: language() }, silentBackground: true })
    } catch {
      return // The texts stay as they are: the menu can be read without.
    }
    if (asked !== newest) return
    const delay = retryDelays[attempt]
    texts.value = reply
    limited.value = reply.limited === true
    pending.value = reply.pending === true && delay !== undefined
    if (pending.value && delay) retry = setTimeout(() => load(attempt + 1), delay * 1000)
  }

  function stop() {
    clearTimeout(retry)
    newest++
  }

  watch(
    [base, language],
    () => {
      texts.value = {}
      pending.value = false
      limited.value = false
      void load()
    },
    { immediate: true },
  )
  onScopeDispose(stop)

  return {
    /** The translated name, when it says something else than the menu does. */
    trName: (id: string, name: string) => otherThan(name, texts.value.items?.[id]?.name),
    trDesc: (id: string, description?: string | null) =>
      otherThan(description ?? '', texts.value.items?.[id]?.description),
    catName: (id: string, name: string) => texts.value.categories?.[id]?.name?.trim() || name,
    pending,
    limited,
    reload: () => load(),
  }
}

function otherThan(text: string, translation = ''): string | null {
  const translated = translation.trim()
  return translated && translated !== text.trim() ? translated : null
}
