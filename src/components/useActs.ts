import { shallowReactive } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import type { BoardFailure } from '@/core/api/useBoardFailure'

export type Act = (id: string, work: () => Promise<unknown>, told?: string) => Promise<void>

/**
 * What people do on a screen. Each act is busy under its id until the screen shows what it
 * changed, so that a second tap isn't a second order.
 */
export function useActs(
  refresh: () => unknown,
  { failure, refuse }: Pick<BoardFailure, 'failure' | 'refuse'>,
) {
  const busy = shallowReactive(new Set<string>())

  const act: Act = async (id, work, told) => {
    if (busy.has(id)) return
    busy.add(id)
    failure.value = ''
    try {
      await work()
      if (told) confirmDone(told)
      await refresh()
    } catch (error) {
      refuse(error)
    } finally {
      busy.delete(id)
    }
  }

  return { busy, act }
}
