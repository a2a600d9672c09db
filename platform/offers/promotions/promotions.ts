import type { Promotion } from '../../../src/offers/promotions/records.ts'
import { roundMoney } from '../../../src/core/money.ts'
import { Refusal } from '../../server/endpoint.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { pastUses } from '../../stats/book/promotionUses.ts'
import { dayLater, venueDay, venueTime, weekdayOf } from '../../venue/clock.ts'
import { seedPromotions } from './seed.ts'

export interface StoredPromotion extends Omit<Promotion, 'codes'> {
  codes: { code: string; isUsed?: boolean }[]
  /** Deleted by the owner while guests still hold its coupons. */
  isHidden?: boolean
}

/** The newest first. Records are replaced, never changed. */
export const promotionsOf = stateOf((venue: Venue): StoredPromotion[] => {
  if (venue.isNew) return []
  const uses = pastUses(venue)
  return seedPromotions(venue).map((promotion) => ({ ...promotion, ...uses.get(promotion.id) }))
})

/** Those that the owner still has in the list. */
export function listedPromotions(venue: Venue): StoredPromotion[] {
  return promotionsOf(venue).filter(({ isHidden }) => !isHidden)
}

export function findPromotion(venue: Venue, id: unknown): StoredPromotion {
  const promotion = listedPromotions(venue).find((one) => one.id === id)
  if (!promotion) throw new Refusal(404, 'PROMO_NOT_FOUND')
  return promotion
}

export function changePromotion(venue: Venue, id: string, change: Partial<StoredPromotion>) {
  const all = promotionsOf(venue)
  const index = all.findIndex((one) => one.id === id)
  const promotion = all[index]
  if (promotion) all[index] = { ...promotion, ...change, id }
}

/** Once for each order that became cheaper by it. */
export function countUse(venue: Venue, id: string, amount: number) {
  const promotion = promotionsOf(venue).find((one) => one.id === id)
  if (!promotion || !amount) return
  changePromotion(venue, id, {
    usesCount: promotion.usesCount + 1,
    amountUsed: roundMoney(promotion.amountUsed + amount),
  })
}

/** Switched on, within its limits, and at this moment of the venue's day. */
export function isRunning(venue: Venue, promotion: StoredPromotion, moment = new Date()): boolean {
  const { isActive, maxUses, maxAmount, usesCount, amountUsed } = promotion
  if (!isActive || usesCount >= (maxUses ?? Infinity)) return false
  if (maxAmount !== null && amountUsed >= maxAmount) return false
  return isInTime(promotion, venueDay(venue, moment), venueTime(venue, moment))
}

type Schedule = Pick<Promotion, 'dateFrom' | 'dateTo' | 'weekdays' | 'hourFrom' | 'hourTo'>

/** The hour after midnight belongs to the evening on which the promotion began. */
function isInTime(schedule: Schedule, day: string, time: string): boolean {
  const from = schedule.hourFrom ?? '00:00'
  const to = schedule.hourTo ?? '24:00'
  if (from < to) return from <= time && time < to && isOnDay(schedule, day)
  return (
    (from <= time && isOnDay(schedule, day)) || (time < to && isOnDay(schedule, dayLater(day, -1)))
  )
}

function isOnDay({ dateFrom, dateTo, weekdays }: Schedule, day: string): boolean {
  if ((dateFrom && day < dateFrom) || (dateTo && day > dateTo)) return false
  return !weekdays || weekdays.split(',').includes(String(weekdayOf(day)))
}
