import { onScopeDispose, watch } from 'vue'
import { useRouter } from 'vue-router'
import { closeKind, showNotice } from '@/components/notices/notices'
import { missingParts, unopenedPages } from '@/core/boot/pageError'
import { useLabels } from '@/core/i18n/labels'

/** Says why the page that somebody is on is still there, or why their tap has opened nothing. */
export function useUnopenedPages() {
  const labels = useLabels()
  watch(unopenedPages, () => {
    showNotice({ text: labels.PAGE_NOT_OPENED, color: 'warning', kind: 'unopened-page' })
  })
  onScopeDispose(
    useRouter().afterEach((_to, _from, failure) => {
      if (!failure) closeKind('unopened-page')
    }),
  )
  watch(missingParts, () => {
    showNotice({ text: labels.PART_NOT_OPENED, color: 'warning', kind: 'missing-part' })
  })
}
