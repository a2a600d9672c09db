import { computed, onScopeDispose, ref } from 'vue'
import { tellAfterLeaving } from '@/components/notices/tellAfterLeaving'
import { oneSaveAtATime } from '@/components/editing/oneSaveAtATime'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { apiCall } from '@/core/api/client'
import { changeOrLook } from '@/core/api/changeAndRead'
import { outcomeUnknown } from '@/core/api/errors'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { onLive } from '@/core/live/onLive'
import { onSessionReset } from '@/core/session/sessionReset'
import type { FiscalCodeCategory, FiscalCodeItem } from './records'

/** How long the tick stands beside a code that has just been saved (ms). */
const tickFor = 1200

/** The number of each dish on the venue's own till. Each is saved as soon as its field is left. */
export function usePluCodes() {
  const {
    answer: categories,
    loading,
    failure,
    failing,
    load,
    show,
  } = useLiveAnswer(() => apiCall<FiscalCodeCategory[]>('/menu/fiscal-codes'))
  const typed = usePendingEdits<{ fiscalCode: string | null }>()
  /** The dish whose code was saved last. */
  const ticked = ref('')

  const codeOf = (item: FiscalCodeItem) => typed.withEdits(item).fiscalCode ?? ''
  const missing = computed(() => {
    const items = (categories.value ?? []).flatMap((category) => category.items)
    return items.filter((item) => !codeOf(item).trim()).length
  })

  const tellLate = tellAfterLeaving()

  function dishOf(id: string): FiscalCodeItem | undefined {
    const items = (categories.value ?? []).flatMap((category) => category.items)
    return items.find((item) => item.id === id)
  }

  function store(id: string, fiscalCode: string) {
    const stored = (item: FiscalCodeItem) => (item.id === id ? { ...item, fiscalCode } : item)
    const now = categories.value ?? []
    show(now.map((category) => ({ ...category, items: category.items.map(stored) })))
  }

  function tick(id: string) {
    ticked.value = id
    setTimeout(() => {
      if (ticked.value === id) ticked.value = ''
    }, tickFor)
  }

  /** Dishes whose codes wait for a network: nobody types a whole shelf of them twice. */
  const waiting = new Set<string>()

  async function send(id: string) {
    const text = typed.changes.value.get(id)?.fiscalCode
    if (text === undefined) return
    const fiscalCode = text?.trim() ?? ''
    const isStored = () => fiscalCode === (dishOf(id)?.fiscalCode?.trim() ?? '')
    const name = dishOf(id)?.name ?? ''
    waiting.delete(id)
    try {
      if (isStored()) return
      const path = `/menu/items/${id}/adjust`
      await changeOrLook(apiCall(path, { method: 'PATCH', body: { fiscalCode } }), load, isStored)
      store(id, fiscalCode)
      tick(id)
      failing.comeAbout(name)
    } catch (error) {
      failing.refuse(error, name)
      tellLate(name, error)
      if (outcomeUnknown(error)) waiting.add(id)
    } finally {
      // The field shows the stored code again, unless somebody is typing another one already.
      const isLast = typed.changes.value.get(id)?.fiscalCode === text
      if (isLast && !waiting.has(id)) typed.drop(id)
    }
  }

  const savers = new Map<string, () => Promise<void>>()

  function savePluCode({ id }: FiscalCodeItem) {
    const save = savers.get(id) ?? oneSaveAtATime(() => send(id)).save
    savers.set(id, save)
    return save()
  }

  onLive('reconnected', () => {
    for (const id of waiting) void savers.get(id)?.()
  })

  // Nobody saves what the person before them typed.
  onScopeDispose(onSessionReset(typed.clear))

  return {
    failure,
    categories,
    loading,
    load,
    missing,
    ticked,
    codeOf,
    typeCode: ({ id }: FiscalCodeItem, fiscalCode: string) => typed.change(id, { fiscalCode }),
    savePluCode,
  }
}
