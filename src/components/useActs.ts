import { shallowReactive } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import type { BoardFailure } from '@/core/api/useBoardFailure'

export type Act = (
  id: string,
  work: () => Promise<unknown>,
  told?: string,
  /** Whether the screen shows it: when no answer came, only what isn't there then has failed. */
  isDone?: () => boolean,
) => Promise<void>

/**
 * What people do on a screen. Each act is busy under its id until the screen shows what it
 * changed, so that a second tap isn't a second order.
 */
export function useActs(
  refresh: () => unknown,
  { failure, refuse }: Pick<BoardFailure, 'failure' | 'refuse'>,
  /** For a list whose rows leave: beside the others, a refusal says what it was about. */
  nameOf: (id: string) => string = () => '',
) {
  const busy = shallowReactive(new Set<string>())

  const act: Act = async (id, work, told, isDone) => {
    if (busy.has(id)) return
    busy.add(id)
    failure.value = ''
    const name = nameOf(id)
    try {
      await (isDone ? changeOrLook(work(), async () => refresh(), isDone) : work())
      if (told) confirmDone(told)
      await refresh()
    } catch (error) {
      refuse(error, name)
    } finally {
      busy.delete(id)
    }
  }

  return { busy, act }
}
