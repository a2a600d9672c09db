/*
 * Watches the `find` query, has flashFindTarget look for that anchor, then takes the key out of
 * the address and warns if nothing was shown.
 */
import { watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { showNotice } from '@/components/notices/notices'
import { useLabels } from '@/core/i18n/labels'
import { flashFindTarget } from './flashFindTarget'

/** Follows links that lead to a place on a page: `?find=` with the name of its anchor. */
export function useFindLink() {
  const labels = useLabels()
  const route = useRoute()
  const router = useRouter()

  watch(
    () => route.query['find'],
    async (key) => {
      if (typeof key !== 'string' || !key) return
      const isShown = await flashFindTarget(key)
      // Another link may have been followed during the wait, and its key must stay. Removing this
      // one runs the watcher again, which stops at the first check.
      if (route.query['find'] === key) {
        const { find: _, ...query } = route.query
        void router.replace({ path: route.path, query })
      }
      if (isShown) return
      showNotice({
        text: labels.FIND_NOT_VISIBLE,
        color: 'warning',
        timeout: 4000,
        kind: 'find-not-visible',
      })
    },
    { immediate: true },
  )
}
