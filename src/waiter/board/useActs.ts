import { onScopeDispose, shallowReactive } from 'vue'
import { showNotice } from '@/components/notices'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'

export type Act = (id: string, work: () => Promise<unknown>, told?: string) => Promise<void>

/**
 * What waiters do on a screen. Each act is busy under its id until the screen shows what it
 * changed, so that a second tap isn't a second order. A failure stays until it is read or the next
 * act begins.
 */
export function useActs(refresh: () => unknown) {
  const labels = useLabels()
  const busy = shallowReactive(new Set<string>())
  let closeFailure: (() => void) | undefined

  const act: Act = async (id, work, told) => {
    if (busy.has(id)) return
    busy.add(id)
    closeFailure?.()
    try {
      await work()
      if (told) confirmDone(told)
      await refresh()
    } catch (error) {
      const text = errorText(labels, error)
      closeFailure = showNotice({ text, color: 'error', timeout: 0, kind: 'waiter-failure' })
    } finally {
      busy.delete(id)
    }
  }

  onScopeDispose(() => closeFailure?.())
  return { busy, act }
}

/** Says that it is done, in passing. */
export function confirmDone(text: string) {
  showNotice({ text, color: 'success', timeout: 2500 })
}
