import { computed, ref, shallowRef } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import { sameSession } from '@/core/session/sessionReset'
import type { Station } from '@/station/records'
import type { MenuCommit, MenuPreviewCategory, MenuPreviewItem, ShortenedName } from './records'

/**
 * Stores a whole card, once. This goes on while the editor is left, and what came of it is told
 * there when it is opened again.
 */
export function useMenuCommit(onStored: () => void) {
  const labels = useLabels()
  const { write, forget } = createRepeatableWrite()
  const saving = ref(false)
  const saveError = ref('')
  /** It was sent, and nobody knows whether it arrived. */
  const unanswered = ref(false)
  const shortenedNames = shallowRef<readonly ShortenedName[]>([])

  async function commit(body: MenuCommit) {
    if (saving.value) return
    const isSame = sameSession()
    saving.value = true
    saveError.value = ''
    try {
      const reply = await write<{ shortenedNames?: ShortenedName[] }>('/menu/import/commit', {
        body,
      })
      if (!isSame()) return
      onStored()
      shortenedNames.value = reply.shortenedNames ?? []
      if (!shortenedNames.value.length) confirmDone(labels.MENU_SAVED, 3000)
    } catch (error) {
      if (!isSame()) return
      unanswered.value = outcomeUnknown(error)
      saveError.value = errorText(labels, error)
    } finally {
      if (isSame()) saving.value = false
    }
  }

  /** The next card is another one. */
  function startNew() {
    forget()
    saving.value = unanswered.value = false
    saveError.value = ''
    shortenedNames.value = []
  }

  return {
    saving,
    saveError,
    shortenedNames,
    /** What may be stored already must not change: it would be stored once more, beside itself. */
    resting: computed(() => saving.value || unanswered.value),
    commit,
    startNew,
  }
}

/** A draft as it is sent. A dish whose station the venue doesn't have gets none. */
export function commitOf(
  categories: readonly MenuPreviewCategory[],
  stations: readonly Station[],
): MenuCommit {
  const known = new Set<string | null>(stations.map(({ id }) => id))
  const committed = (item: MenuPreviewItem): MenuCommit['categories'][number]['items'][number] => ({
    name: item.name,
    shortName: item.shortName,
    price: item.price,
    description: item.description,
    prepTimeMinutes: item.prepTimeMinutes,
    prepStationId: known.has(item.prepStationId) ? item.prepStationId : null,
    isAvailable: item.isAvailable,
    allergens: item.allergens,
    tags: item.tags,
    vatCode: item.vatCode,
    productId: item.productId,
    channelOverrides: item.channelOverrides,
    isAlcohol: item.isAlcohol,
    minOrderQty: item.minOrderQty,
    prepMode: item.prepMode,
    excludeFromPromotions: item.excludeFromPromotions,
    portionsDisabled: item.portionsDisabled,
  })
  return {
    categories: categories.map(({ name, vatCode, items }) => ({
      name,
      vatCode,
      items: items.map(committed),
    })),
  }
}
