import { onScopeDispose } from 'vue'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { sameSession } from '@/core/session/sessionReset'
import { showNotice } from './notices'

/**
 * A field that saves itself may be left together with its page. What is refused after that would show
 * nowhere: the person hears of it on the next page, by the name of what wasn't saved.
 */
export function tellAfterLeaving() {
  const labels = useLabels()
  const isTheirs = sameSession()
  let isLeft = false
  onScopeDispose(() => (isLeft = true))

  return (name: string, failure: unknown) => {
    if (!isLeft || !isTheirs()) return
    showNotice({ text: [name, errorText(labels, failure)], color: 'error', timeout: 0 })
  }
}
