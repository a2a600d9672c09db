/*
 * Says how old a leftover is, what it is worth and whether today's plan still needs it, and words
 * the question before it is thrown away. A dish and its leftover carry the same id, and all
 * lookups between plan and fridge rest on that. For dates the fridge's entry goes before the
 * dish's own fields; for expiry it is the other way round.
 */
import { fillText } from '@/core/i18n/fillText'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { roundMoney } from '@/core/money'
import { kitchenUnits } from '@/station/stationTexts'
import type { BuffetDay, BuffetPlanItem, FridgeLeftover } from '../records'
import { dayText } from '../../dayTexts'
import { fridgeIncludedText } from '../../fridgeText'
import { amountText, money } from '../dishTexts'

/** What somebody wants to throw away. */
export interface Discarded {
  /** That of its dish. */
  id: string
  name: string
  qty: number
  unit: string
  value?: number | null
}

type Dates = Partial<Pick<FridgeLeftover, 'storedDay' | 'since' | 'expiresAt' | 'ageDays'>>

/** "z 07.03 · do 10.03" */
export function keptText(labels: Labels, { storedDay, since, expiresAt, ageDays }: Dates): string {
  // An empty storedDay falls through to `since`, too. The age is only told where no expiry date is
  // known, and an age of 0 is left out.
  const from = storedDay || since
  const age = ageDays && ageDays > 0 ? fillText(labels.BUFFET_AGE_DAYS, { '%n': `${ageDays}` }) : ''
  return joined(
    from && fillText(labels.BUFFET_FRIDGE_FROM, { '%d': dayText(from) }),
    expiresAt ? fillText(labels.BUFFET_FRIDGE_UNTIL, { '%d': dayText(expiresAt) }) : age,
  )
}

const findLeftover = (fridge: readonly FridgeLeftover[], { id }: BuffetPlanItem) =>
  fridge.find((one) => one.id === id)

/** When a dish's leftover was put away and until when it may be served. */
export function leftoverDates(
  labels: Labels,
  item: BuffetPlanItem,
  fridge: readonly FridgeLeftover[],
): string {
  const { leftoverSince: since, leftoverExpiresAt: expiresAt } = item
  return keptText(labels, findLeftover(fridge, item) ?? { since, expiresAt })
}

export function isExpired(item: BuffetPlanItem, fridge: readonly FridgeLeftover[]): boolean {
  // An explicit false on the dish stands; only null or undefined asks the fridge. A dish that is
  // found in neither counts as not expired.
  return item.leftoverExpired ?? findLeftover(fridge, item)?.expired ?? false
}

/** The part of a plan that needn't be made anew. */
export function includedText(labels: Labels, { fromFridge, portionUnit }: BuffetPlanItem): string {
  // Written as `!(qty > 0)` so that a quantity that is undefined or NaN ends here as well.
  if (!fromFridge || !(fromFridge.qty > 0)) return ''
  const { qty, storedDay } = fromFridge
  const day = storedDay ?? undefined
  return fridgeIncludedText(labels, kitchenUnits(labels), { qty, day }, portionUnit)
}

const dishesOf = ({ services }: BuffetDay) => services.flatMap(({ items }) => items)

type LeftoverUse = 'expired' | 'today' | 'tomorrow'

/** Whether today's cooking still uses it up. */
export function leftoverUse(leftover: FridgeLeftover, day: BuffetDay): LeftoverUse {
  if (leftover.expired) return 'expired'
  // One service in which the dish isn't done is enough. Once it is done everywhere, the leftover
  // counts for tomorrow, even if it is in today's plan.
  const isOpen = dishesOf(day).some(({ id, status }) => id === leftover.id && status !== 'done')
  return leftover.inTodaysPlan && isOpen ? 'today' : 'tomorrow'
}

/** What it is worth, or about as much as its dish costs; people think twice about 80 zł. */
function worthText({ id, qty, value }: Discarded, day: BuffetDay): string {
  const worth = roundMoney(value ?? 0)
  // A worth that rounds to nothing gives way to an estimate, marked with ~. For 300 g of a dish
  // that costs 4 per portion of 150 g, that is 300 × 4 / 150 = 8. If the dish isn't in the day or
  // has no portion size, no sum is shown.
  if (worth >= 0.01) return ` (${money(worth)})`
  const { costPerCover = 0, portionPerCover } = dishesOf(day).find((dish) => dish.id === id) ?? {}
  const cost = portionPerCover ? roundMoney((qty * costPerCover) / portionPerCover) : 0
  return cost >= 0.01 ? ` (~${money(cost)})` : ''
}

export function discardQuestion(labels: Labels, discarded: Discarded, day: BuffetDay): string {
  const { name, qty, unit } = discarded
  const what = `${name} ${amountText(labels, qty, unit)}${worthText(discarded, day)}`
  return fillText(labels.BUFFET_FRIDGE_WRITEOFF_ASK, { '%s': what })
}
