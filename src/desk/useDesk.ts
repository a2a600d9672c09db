import { computed, ref, shallowRef, watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { apiCall } from '@/core/api/client'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import { useAuthStore } from '@/core/session/auth'
import { runsVenue } from '@/core/session/roles'
import { deskTabs, findTab, type DeskLayout, type DeskTab } from './layout'
import { useTabCounts } from './useTabCounts'

const refreshEvery = 30_000
const previewRoles = ['kitchen', 'bar', 'waiter'] as const

/** The boards that somebody works on today, as tabs, with what waits behind each. */
export function useDesk() {
  const auth = useAuthStore()
  const route = useRoute()
  const router = useRouter()
  const tabs = shallowRef<DeskTab[]>([])
  const openKey = ref('')
  const loading = ref(true)
  /** Why the boards could not be read. */
  const failure = shallowRef<unknown>()
  const { counts, blinking, count } = useTabCounts(tabs, openKey)

  /** Those who run the venue look at a role's desk as that role sees it. */
  const preview = computed(() =>
    runsVenue(auth.venueRole) ? previewRoles.find((role) => role === route.query['as']) : undefined,
  )

  async function load() {
    const role = preview.value
    loading.value = true
    let problem: unknown
    const layout = await apiCall<DeskLayout>('/venue/my-desk', { query: { as: role } }).catch(
      (error: unknown) => {
        problem = error
        return null
      },
    )
    if (role !== preview.value) return
    failure.value = problem
    tabs.value = layout ? deskTabs(layout) : []
    const first = findTab(tabs.value, layout?.primary ?? layout?.tabs[0] ?? '') ?? tabs.value[0]
    openKey.value = first?.key ?? ''
    followLink()
    loading.value = false
    void count()
  }

  function linkedTab(): DeskTab | undefined {
    const linked = route.query['tab']
    return typeof linked === 'string' ? findTab(tabs.value, linked) : undefined
  }

  function followLink() {
    openKey.value = linkedTab()?.key ?? openKey.value
  }

  /** A lost answer must not read as "no boards for you" until somebody leaves the page. */
  function refresh() {
    void (failure.value ? load() : count())
  }

  watch(preview, load, { immediate: true })
  watch(() => route.query['tab'], followLink)
  watch(openKey, (key) => {
    const linked = linkedTab()
    if (!linked || linked.key === key) return
    // Whoever has gone on to another tab can be led there once more.
    void router.replace({ query: { ...route.query, tab: undefined } })
  })
  onLive(['order.changed', 'session.changed', 'takeout.changed', 'buffet.refill'], count, {
    debounce: 300,
  })
  onLive('reconnected', refresh)
  repeatEvery(refreshEvery, refresh)

  return { tabs, openKey, loading, failure, load, counts, blinking, preview }
}
