import { watch } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { unopenedPages } from '@/core/boot/pageError'
import { useLabels } from '@/core/i18n/labels'

/** Says why the page that somebody is on is still there. */
export function useUnopenedPages() {
  const labels = useLabels()
  watch(unopenedPages, () => {
    showNotice({ text: labels.PAGE_NOT_OPENED, color: 'warning', kind: 'unopened-page' })
  })
}
