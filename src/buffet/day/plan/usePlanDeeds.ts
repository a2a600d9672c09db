/*
 * Changes a service's plan as a whole, storing the typed number of guests first where the plan is
 * reckoned from it. Releasing, filling and recounting go through reckon, which stops when
 * settleCovers gives false; resetting and switching on run in board.act directly. Each hands over
 * a condition made with isNow, by which the board can tell from its services that a change was
 * made although the answer got lost.
 */
import { reactive } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { ApiError } from '@/core/api/errors'
import { formatPlural } from '@/core/i18n/plural'
import { useLabels } from '@/core/i18n/labels'
import type { BuffetDayPlan } from '../records'
import type { BuffetDayState } from '../useBuffetDay'

interface PlanHooks {
  /** Stores how many guests somebody has typed; false where that was refused. */
  settleCovers: (service: BuffetDayPlan) => Promise<boolean>
  /** Leads to the field that the plan lacks. */
  askForCovers: (service: BuffetDayPlan) => unknown
  /**
   * Called only after a release went through, not when covers were missing.
   */
  sent: (service: BuffetDayPlan) => unknown
}

/** What people do with a service's whole plan. */
export function usePlanDeeds(board: BuffetDayState, hooks: PlanHooks) {
  const labels = useLabels()
  const pathOf = ({ id }: BuffetDayPlan) => `/buffet/plan/${id}`
  /** Whether a service is now as somebody wanted it. */
  const isNow =
    ({ id }: BuffetDayPlan, wanted: (now: BuffetDayPlan) => boolean) =>
    () =>
      board.services.some((service) => service.id === id && wanted(service))

  /** People tap straight after typing how many will come: the plan is for those. */
  const reckon = (service: BuffetDayPlan, work: (latest: BuffetDayPlan) => Promise<unknown>) =>
    board.act(service.id, async () => {
      // Storing the covers may bring a new day, so the work gets the service as it is afterwards,
      // and the old one only where its id is gone.
      if (!(await hooks.settleCovers(service))) return
      await work(board.services.find(({ id }) => id === service.id) ?? service)
    })

  function release(service: BuffetDayPlan) {
    const path = `${pathOf(service)}/release`
    // Read before anything is awaited, so switching the view meanwhile doesn't change the day that
    // is sent.
    const day = board.isToday ? undefined : board.tomorrow
    return reckon(service, async (latest) => {
      // With 0 guests nothing is sent; the person is led to the field instead.
      if (!(latest.covers.effective > 0)) return hooks.askForCovers(latest)
      const isSent = isNow(latest, ({ plan }) => !plan.drafts)
      try {
        if (day) await board.changeUnseen(path, { body: { day } }, isSent)
        else await board.change(path, {}, isSent)
        hooks.sent(latest)
      } catch (error) {
        // The server may find covers lacking although the number here is above 0. That leads to
        // the field too; other errors go on to board.act.
        if (!(error instanceof ApiError && error.message === 'BUFFET_NO_COVERS')) throw error
        hooks.askForCovers(latest)
      }
      return undefined
    })
  }

  return reactive({
    release,
    fill: (service: BuffetDayPlan) =>
      reckon(service, async () => {
        const path = `${pathOf(service)}/fill`
        const isFilled = isNow(service, ({ available }) => !available.length)
        // Without a reply the plan may be filled all the same, but the count is unknown, so no
        // notice appears.
        const reply = await board.changeAndCount<'added'>(path, {}, isFilled)
        if (reply) confirmDone(formatPlural(labels.BUFFET_PLAN_FILLED_CNT, { n: reply.added }))
      }),
    recount: (service: BuffetDayPlan) =>
      reckon(service, () =>
        board.change(
          `${pathOf(service)}/recompute`,
          {},
          isNow(service, ({ plan }) => !plan.stale),
        ),
      ),
    // No covers are settled here, as emptying a plan needs none. The count in the answer goes
    // unused.
    reset: (service: BuffetDayPlan) =>
      board.act(service.id, () =>
        board.changeAndCount(
          pathOf(service),
          { method: 'DELETE' },
          isNow(service, ({ items }) => !items.length),
        ),
      ),
    /** A service that was switched off runs again. */
    switchOn: (service: BuffetDayPlan) =>
      board.act(service.id, () =>
        board.changeUnseen(
          `/buffet/services/${service.id}`,
          { method: 'PATCH', body: { active: true } },
          isNow(service, ({ state }) => state === 'on'),
        ),
      ),
  })
}

export type PlanDeeds = ReturnType<typeof usePlanDeeds>
