/*
 * Tops up today's past orders and receipts to a wanted number of visits. Paid visits from the book
 * serve as models: each is copied to a moment between 04:00 and now, given the venue's next
 * receipt number, turned into an order and printed from that order.
 */
import { nextReceiptNumber, printerOf } from '../../fiscal/printer.ts'
import { receiptsOf } from '../../fiscal/seed.ts'
import { newId, type Venue } from '../../server/world.ts'
import { pastOrdersOf } from '../../service/history/pastOrders.ts'
import { businessDay, momentAt } from '../../venue/clock.ts'
import { orderOfVisit } from './pastOrders.ts'
import type { Visit } from './records.ts'
import { bookOf, visitsOn } from './visits.ts'

/** The same visit, begun at another moment. */
function begunAt(visit: Visit, moment: number): Visit {
  const ahead = moment - Date.parse(visit.startAt)
  const moved = (time?: string) => time && new Date(Date.parse(time) + ahead).toISOString()
  return {
    ...visit,
    id: newId(),
    startAt: new Date(moment).toISOString(),
    paidAt: moved(visit.paidAt),
    lines: visit.lines.map((line) => ({
      ...line,
      orderedAt: moved(line.orderedAt) ?? line.orderedAt,
      readyAt: moved(line.readyAt),
      servedAt: moved(line.servedAt),
    })),
  }
}

/** Today had that many visits by now: those that are missing are like earlier ones. */
export function fillDay(venue: Venue, count: number) {
  const today = businessDay(venue)
  const begun = momentAt(venue, today, '04:00').getTime()
  const models = bookOf(venue).filter(({ paidAt }) => paidAt)
  // Nothing is added when today has enough already, and no more than there are paid models.
  const missing = models.slice(0, Math.max(0, count - visitsOn(venue, today).length))
  for (const [index, model] of missing.entries()) {
    // Spread evenly from 04:00, never reaching now: at noon, four missing visits begin at 04:00,
    // 06:00, 08:00 and 10:00.
    const moment = begun + ((Date.now() - begun) * index) / missing.length
    const visit = begunAt(model, moment)
    const receiptNo = nextReceiptNumber(venue)
    // Must come before the order is made, which copies the number from each line.
    for (const line of visit.lines) if (!line.cancelled) line.receiptNo = receiptNo
    const order = orderOfVisit(venue, visit)
    pastOrdersOf(venue).push(order)
    printerOf(venue).receipts.push(...receiptsOf(venue, order))
  }
}
