import { round3 } from '@/core/money'
import type { DayTask } from './dayWork'

/** What was made of something, to be asked or put right. */
export interface MadeQuestion {
  name: string
  unit?: string | null
  /** What the field begins with. */
  value: number | null
  /** The plan; whoever made just that needn't tell the server. */
  planned: number | null
  /** It is done already, and only the quantity was wrong. */
  correcting?: boolean
  save: (made: number | null) => Promise<unknown>
}

/** What the server has to be told: nothing where the plan was kept. */
export function toldQuantity(made: number | null, planned: number | null): number | null {
  if (made === null || made < 0) return null
  const isNews = planned === null ? made > 0 : Math.abs(made - planned) >= 0.005
  return isNews ? made : null
}

/** How much is missing of something that is only filled up; null where nobody has said up to where. */
export function missingToTarget({ quantity, targetQty, leftQty }: DayTask): number | null {
  if (quantity !== null || targetQty === null) return null
  return Math.max(0, round3(targetQty - (leftQty ?? 0)))
}
