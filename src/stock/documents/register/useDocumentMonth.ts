import { computed, ref, shallowRef, watch } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { onEachSession } from '@/core/session/onEachSession'
import { venueDay, venueTimeZone } from '@/core/time/venueTime'
import type { PurchaseDocument, PurchaseDocumentKind } from '../records'

/** The documents of one kind and month. The month stays when another kind is looked at. */
export function useDocumentMonth(kindOf: () => PurchaseDocumentKind) {
  const labels = useLabels()
  const auth = useAuthStore()
  const month = ref(venueDay(new Date(), venueTimeZone(auth.venueTimezone)).slice(0, 7))
  const withWithdrawn = ref(false)
  const loading = ref(false)
  const error = ref('')
  const read = shallowRef<{ list: string; documents: readonly PurchaseDocument[] }>()
  const known = shallowRef<{ kind: PurchaseDocumentKind; months: readonly string[] }>()
  const beginLoad = dropLateAnswers()
  /** Which list is looked at; another one's documents must not stand under its name. */
  const list = computed(() => `${auth.activeVenueId} ${kindOf()} ${month.value}`)

  async function load({ isQuiet = false } = {}) {
    const kind = kindOf()
    const asked = list.value
    const query = {
      month: month.value,
      kind,
      ...(withWithdrawn.value && { withdrawn: 1 }),
    }
    const isNewest = beginLoad()
    loading.value = true
    error.value = ''
    const quiet = { silentBackground: isQuiet }
    try {
      const [documents, months] = await Promise.all([
        apiCall<PurchaseDocument[]>('/market-intake', { ...quiet, query }),
        apiCall<string[]>('/market-intake/months', { ...quiet, query: { kind } }).catch(() => null),
      ])
      if (!isNewest()) return
      read.value = { list: asked, documents }
      if (months) known.value = { kind, months }
    } catch (failure) {
      // What is shown stays; only an empty place needs a reason.
      if (asked === list.value && read.value?.list !== asked) {
        error.value = errorText(labels, failure)
      }
    } finally {
      if (asked === list.value) loading.value = false
    }
  }
  onEachSession(() => load())
  watch([kindOf, month, withWithdrawn], () => load())
  onLive(['stock.changed', 'menu.changed', 'reconnected'], () => load({ isQuiet: true }), {
    debounce: 700,
  })

  const documents = computed(() =>
    read.value?.list === list.value ? read.value.documents : undefined,
  )
  const months = computed(() => (known.value?.kind === kindOf() ? known.value.months : []))

  return { month, months, withWithdrawn, documents, loading, error, load }
}
