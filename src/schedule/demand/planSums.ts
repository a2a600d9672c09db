import type { DemandRow } from '../records'
import type { DemandPlanContext } from './records'

/** Of its turnover a restaurant usually spends at most so much on work, in percent. */
const usualShare = 30

/** What a plan comes to in a week; nothing where the venue doesn't know enough of itself. */
interface PlanSums {
  hours: number
  cost?: number
  /** Of the turnover, in percent. */
  share?: number
  isDear: boolean
  /** More than the crew has in its contracts. */
  isOver: boolean
  /** Hours of employment contracts that are paid and not used. */
  unused: number
}

export function planSums(rows: readonly DemandRow[], context?: DemandPlanContext): PlanSums {
  const { rate, revenueWeek, laborTarget, crew } = context ?? {}
  const hours = rows.reduce((sum, { start, end, count }) => sum + count * (end - start), 0) / 60
  const cost = rate ? hours * rate : undefined
  const share =
    cost !== undefined && revenueWeek ? Math.round((100 * cost) / revenueWeek) : undefined
  // The parts of full time needn't add up to the very minute.
  const isOver = !!crew?.hours && hours > crew.hours + 0.05
  return {
    hours,
    cost,
    share,
    isDear: share !== undefined && share > (laborTarget ?? usualShare),
    isOver,
    unused: isOver ? 0 : Math.max(0, (crew?.uopHours ?? 0) - hours),
  }
}
