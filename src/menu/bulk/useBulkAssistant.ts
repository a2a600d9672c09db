/*
 * Posts a request for proposals and enters the reply as answers in the bulk edit it was given. The
 * reply goes through takeVat or takePrep, and the number of answers they made is put into warning
 * beside the reply's note. A failure ends up in the bulk edit's own error.
 */
import { reactive, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import type { BulkPrepProposal, BulkVatProposal } from './records'
import type { MenuBulk } from './useMenuBulk'

/** Fills in tax groups, or what is cooked ahead. Like other answers they wait to be saved. */
export function useBulkAssistant(bulk: MenuBulk) {
  const labels = useLabels()
  const asking = ref(false)
  const warning = reactive({ visible: false, count: 0, note: '' })

  function takeVat({ groups }: BulkVatProposal): number {
    let count = 0
    for (const { categoryId, vatCode, exceptions } of groups) {
      const category = bulk.categories.value.find(({ id }) => id === categoryId)
      if (!category || !vatCode) continue
      // The category goes first: answerCategory drops the tax groups its dishes were given one by
      // one, so exceptions entered before it would be lost.
      bulk.answerCategory(category, { vatCode })
      const own = exceptions.filter(
        (one) => one.vatCode && category.items.some(({ id }) => id === one.itemId),
      )
      for (const one of own) bulk.answerDish({ id: one.itemId }, { vatCode: one.vatCode })
      // A group with two usable exceptions counts as three answers.
      count += 1 + own.length
    }
    return count
  }

  function takePrep({ prep }: BulkPrepProposal): number {
    const proposed = new Set(prep.map(({ itemId }) => itemId))
    // Unknown ids, resale goods and dishes already in batch mode fall away, so the count covers
    // just the dishes that get a new answer.
    const cooked = bulk.categories.value
      .flatMap(({ items }) => items)
      .filter((item) => proposed.has(item.id) && item.prepMode !== 'batch' && !item.isResale)
    for (const item of cooked) bulk.answerDish(item, { prepMode: 'batch' })
    return cooked.length
  }

  async function askBulkAssistant(about: 'vat' | 'prep') {
    if (asking.value) return
    asking.value = true
    bulk.error.value = ''
    try {
      const path = `/menu/bulk/ai/${about}`
      const reply = await apiCall<BulkVatProposal | BulkPrepProposal>(path, { method: 'POST' })
      // The shape of the reply decides here, not what was asked about.
      const count = 'prep' in reply ? takePrep(reply) : takeVat(reply)
      Object.assign(warning, { visible: true, count, note: reply.note })
    } catch (failure) {
      bulk.error.value = errorText(labels, failure)
    } finally {
      asking.value = false
    }
  }

  return { asking, warning, askBulkAssistant }
}
