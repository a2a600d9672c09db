import { clockText, dateLocale } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import { dateFormat } from '@/core/i18n/formatters'
import { unbroken } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import type { TakeoutOrder } from '../records'

/** Below 0 once the moment has passed. */
function minutesUntil(moment: string, now: number): number {
  return Math.round((Date.parse(moment) - now) / 60_000)
}

/** The midnight with which a day begins, so many days before today. */
function midnight(now: number, daysBefore = 0): number {
  const day = new Date(now)
  day.setDate(day.getDate() - daysBefore)
  return day.setHours(0, 0, 0, 0)
}

/** An evening outlasts midnight: whoever was to come at 23:50 is late at 0:10, not from yesterday. */
const sameEvening = 6 * 3_600_000

function isBeforeToday({ slotAt }: Pick<TakeoutOrder, 'slotAt'>, now: number): boolean {
  const slot = Date.parse(slotAt)
  return slot < midnight(now) && now - slot > sameEvening
}

/** From which day an order is left over; empty for one of today. */
export function earlierDayText(labels: Labels, { slotAt }: TakeoutOrder, now: number): string {
  if (!isBeforeToday({ slotAt }, now)) return ''
  if (Date.parse(slotAt) >= midnight(now, 1)) return labels.TAKEOUT_FROM_YESTERDAY
  const day = dateFormat(dateLocale(), { day: '2-digit', month: '2-digit' })
  return fillText(labels.TAKEOUT_FROM_DAY, { '%s': day.format(new Date(slotAt)) })
}

/** When somebody comes for the order, or how long they have been waiting for it, and who it is. */
export function slotText(labels: Labels, order: TakeoutOrder, now: number): string {
  const { channel, payment, contactName, contactPhone } = order
  const waits = channel === 'counter' && payment === 'at_register'
  const when = waits ? waitingText(labels, order, now) : dueText(labels, order, now)
  const guest = waits ? [] : [contactName, unbroken(contactPhone)]
  return [when, ...guest].filter(Boolean).join(' · ')
}

function waitingText(labels: Labels, order: TakeoutOrder, now: number): string {
  if (isBeforeToday(order, now)) return ''
  return `${Math.max(0, -minutesUntil(order.slotAt, now))} ${labels.KDS_MIN}`
}

function dueText(labels: Labels, order: TakeoutOrder, now: number): string {
  const { channel, slotAt } = order
  const clock = clockText(slotAt)
  const time = channel === 'counter' ? `${labels.PREORDER_GUEST_ARRIVES} ${clock}` : clock
  const left = minutesUntil(slotAt, now)
  if (left >= 0) return `${time} · ${left} ${labels.KDS_MIN}`
  if (isBeforeToday(order, now)) return time
  return `${time} · ${fillText(labels.TAKEOUT_LATE_MIN, { '%s': String(-left) })}`
}

/** What the kitchen still has to do before anybody can have the order. */
export function kitchenText(
  labels: Labels,
  { status, prepStartAt }: TakeoutOrder,
  now: number,
): string {
  const parts = [labels.TAKEOUT_WAIT_KITCHEN]
  if (prepStartAt && Date.parse(prepStartAt) > now) {
    parts.push(`${labels.TAKEOUT_KITCHEN_STARTS_AT} ${clockText(prepStartAt)}`)
  } else if (status === 'preparing') parts.push(labels.TAKEOUT_STATUS_PREPARING)
  return parts.join(' · ')
}
