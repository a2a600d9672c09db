import { roundMoney } from '../../../../src/core/money.ts'
import type { Visit, VisitLine } from '../records.ts'
import type { PastDay } from './parties.ts'

/** Whose discounts and cancellations stand out from everybody else's. */
const lavish = 'Ewa'
/** A promotion for desserts began so many days ago. */
const sweetDays = 10
/** No discount covers what is in these. */
const alcohol = ['piwo', 'wino', 'koktajle-i-mocniejsze']

const untouched = { readyAt: undefined, servedAt: undefined }

/** The guests left before anything was made. */
export function calledOff(visit: Visit): Visit {
  const cancelled = { ...untouched, cancelled: true, cancelledBy: visit.staffId }
  return {
    ...visit,
    status: 'cancelled',
    lines: visit.lines.map((line) => ({ ...line, ...cancelled })),
  }
}

/** Now and then something is taken back, or costs less than the card says. */
export function withReductions(day: PastDay, visit: Visit): VisitLine[] {
  const { chance } = day
  const { staffId, self, lines } = visit
  const isRegular = !self && chance.happens(0.03)
  return lines.map((line) => {
    const much = staffId === lavish ? 12 : 1
    if (chance.happens(0.006 * much)) {
      const afterUse = chance.happens(0.05 * much)
      const cancelled = { cancelled: true, cancelledBy: staffId, afterUse }
      return { ...line, ...(!afterUse && untouched), ...cancelled }
    }
    const category = day.categories.get(line.menuItemId) ?? ''
    if (alcohol.includes(category)) return line
    const given = self ? undefined : staffDiscount(chance.next() / much, isRegular)
    const reduction = given ?? promotionFor(day, category)
    if (!reduction) return line
    const { share, ...discount } = reduction
    const discountBy = given && staffId
    return { ...line, ...discount, discountBy, discount: off(line, share) }
  })
}

const off = ({ unitPrice, qty }: VisitLine, share: number) => roundMoney(unitPrice * qty * share)

type Reduction = Pick<VisitLine, 'discountKind' | 'promotionId'> & {
  /** Of the line's price. */
  share: number
}

/** What waiters give by themselves: the smaller the draw, the rarer. */
function staffDiscount(draw: number, isRegular: boolean): Reduction | undefined {
  if (draw < 0.002) return { share: 1, discountKind: 'option' }
  if (draw < 0.006) return { share: 0.25, discountKind: 'option' }
  if (draw < 0.014) return { share: 0.5, discountKind: 'staff', promotionId: 'na-przeprosiny' }
  return isRegular ? { share: 0.1, discountKind: 'staff', promotionId: 'staly-gosc' } : undefined
}

function promotionFor(day: PastDay, category: string): Reduction | undefined {
  const discountKind = 'promotion'
  if (category === 'desery' && day.daysAgo < sweetDays) {
    return { share: 0.15, discountKind, promotionId: 'slodki-tydzien' }
  }
  // Guests have to know the code.
  const isFriday = day.weekday === 4
  return category === 'pierogi' && isFriday && day.chance.happens(0.4)
    ? { share: 0.2, discountKind, promotionId: 'pierogowy-piatek' }
    : undefined
}
