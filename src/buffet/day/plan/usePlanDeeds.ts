import { reactive } from 'vue'
import { ApiError } from '@/core/api/errors'
import { formatPlural } from '@/core/i18n/plural'
import { useLabels } from '@/core/i18n/labels'
import type { BuffetDayPlan } from '../records'
import type { BuffetDayState } from '../useBuffetDay'

/** What people do with a service's whole plan. `askForCovers` leads to the field that it lacks. */
export function usePlanDeeds(
  board: BuffetDayState,
  askForCovers: (service: BuffetDayPlan) => unknown,
  sent: (service: BuffetDayPlan) => unknown,
) {
  const labels = useLabels()
  const pathOf = ({ id }: BuffetDayPlan) => `/buffet/plan/${id}`

  async function release(service: BuffetDayPlan) {
    if (!(service.covers.effective > 0)) return askForCovers(service)
    return board.act(service.id, async () => {
      const path = `${pathOf(service)}/release`
      try {
        if (board.isToday) await board.change(path)
        else await board.changeUnseen(path, { body: { day: board.tomorrow } })
        sent(service)
      } catch (error) {
        if (!(error instanceof ApiError && error.message === 'BUFFET_NO_COVERS')) throw error
        askForCovers(service)
      }
    })
  }

  return reactive({
    release,
    fill: (service: BuffetDayPlan) =>
      board.act(service.id, async () => {
        const { added } = await board.changeAndCount<'added'>(`${pathOf(service)}/fill`)
        board.notice = formatPlural(labels.BUFFET_PLAN_FILLED_CNT, { n: added })
      }),
    recount: (service: BuffetDayPlan) =>
      board.act(service.id, () => board.change(`${pathOf(service)}/recompute`)),
    reset: (service: BuffetDayPlan) =>
      board.act(service.id, () => board.changeAndCount(pathOf(service), { method: 'DELETE' })),
    /** A service that was switched off runs again. */
    switchOn: (service: BuffetDayPlan) =>
      board.act(service.id, () =>
        board.changeUnseen(`/buffet/services/${service.id}`, {
          method: 'PATCH',
          body: { active: true },
        }),
      ),
  })
}

export type PlanDeeds = ReturnType<typeof usePlanDeeds>
