/*
 * Makes up one party of a past day, from its arrival to its payment. The channel, guests and table
 * are drawn first, then the courses, which become lines with their times; after that come
 * reductions, payment method and charges, and seated parties go on to bills and tips. Every draw
 * comes from the day's one source of chance, so adding, removing or reordering a draw changes what
 * follows in that day.
 */
import { sumMoney } from '../../../../src/core/money.ts'
import { seedFloor } from '../../../floor/seed.ts'
import type { MenuItem } from '../../../menu/records.ts'
import type { Chance } from '../chance.ts'
import type { Visit, VisitLine } from '../records.ts'
import type { Crew } from './crew.ts'
import { calledOff, withReductions } from './reductions.ts'
import type { Course, GuestTaste } from './taste.ts'

/** A business day that has been. Minutes count from its midnight. */
export interface PastDay {
  day: string
  daysAgo: number
  /** 0 is Monday. */
  weekday: number
  /**
   * The ISO moment of such a minute. Evening parties may pay after midnight, so minutes past 24 *
   * 60 must work too.
   */
  at(minute: number): string
  /**
   * Knows people by first name; user ids are put in later.
   */
  crew: Crew
  chance: Chance
  orderOf: GuestTaste
  /** Of the menu, by a dish's id. */
  categories: ReadonlyMap<string, string>
}

/** A party at the door. */
interface Arrival {
  minute: number
  /** The party's number in its day. */
  number: number
  /** From 0 to 1: the fuller the venue, the longer everything takes. */
  rush: number
}

type Channel = Visit['channel']

/**
 * Weights, not fixed shares: without a courier delivery drops out, and tables get 64 of the
 * remaining 88.
 */
const channelShares: Record<Channel, number> = {
  table: 64,
  bar: 9,
  counter: 8,
  pickup: 7,
  delivery: 12,
}
const channels = Object.keys(channelShares) as Channel[]

/** How many of 20 parties have one guest, two, and so on. */
const partySizes = [2, 7, 4, 5, 1, 1]
const sizes = partySizes.map((_, index) => index + 1)

/**
 * Labels come from the seeded floor plan, and an order later finds its table by that label.
 */
const tables = seedFloor().tables.filter(({ roomId }) => roomId !== 'bufet')

/** On that day most guests paid in cash. */
const cashDay = 12

/**
 * The counter is neither seated nor packed: its guests get a pickup code but pay no charges.
 */
const isSeated = (channel: Channel) => channel === 'table' || channel === 'bar'
const isPacked = (channel: Channel) => channel === 'pickup' || channel === 'delivery'

export function partyOf(day: PastDay, arrival: Arrival): Visit {
  const { chance, crew, at } = day
  const { minute, number } = arrival
  const couriers = crew('courier', minute)
  const open = channels.filter((one) => one !== 'delivery' || couriers.length)
  const channel = chance.pick(open, (one) => channelShares[one]) ?? 'table'
  const table = channel === 'table' ? chance.pick(tables) : undefined
  const guests = chance.pick(sizes, (size) => partySizes[size - 1] ?? 0) ?? 2
  // A party never exceeds its table: six guests drawn for a table of four become four. Elsewhere
  // one guest orders.
  const partySize = table ? Math.min(guests, table.maxCapacity) : 1
  const self = chance.happens(isPacked(channel) ? 0.6 : 0.1)
  const isBooked = table && !self && chance.happens(0.35)
  const provider = isPacked(channel) && self && chance.happens(0.45)
  const { lines, lastServed } = ordersOf(day, arrival, channel, partySize)
  const visit: Visit = {
    id: `${day.day}-${number}`,
    day: day.day,
    startAt: at(minute),
    channel,
    origin: self ? 'guest' : isBooked ? 'reservation' : 'walkin',
    tableLabel: table?.label,
    stoolNo: channel === 'bar' ? chance.between(1, 8) : undefined,
    pickupCode: isSeated(channel) ? undefined : String(number),
    provider: provider ? chance.pick(['pyszne', 'glovo']) : undefined,
    partySize: table && partySize,
    staffId: chance.pick(crew(channel === 'table' ? 'waiter' : 'bar', minute)),
    self,
    status: 'closed',
    lines,
  }
  // Its orders were drawn already and are dropped here. With no payment method it gets no receipt
  // number either.
  if (isBooked && chance.happens(0.08)) {
    return { ...visit, status: 'noshow', staffId: undefined, lines: [] }
  }
  if (chance.happens(0.005)) return calledOff(visit)
  // Reductions come before charges, so that a line cancelled by them isn't charged for a box.
  const served = { ...visit, lines: withReductions(day, visit) }
  const paid = { ...served, method: methodOf(day, visit), charges: chargesOf(served) }
  if (isSeated(channel)) return seatedParty(day, paid, lastServed)
  if (channel !== 'delivery') return { ...paid, paidAt: at(minute + 1) }
  // One of the other companies sends its own couriers.
  const courierId = visit.provider === 'glovo' ? undefined : chance.pick(couriers)
  return { ...paid, paidAt: at(minute + 1), courierId, handedOverAt: at(lastServed + 3) }
}

function coursesOf({ chance }: PastDay, channel: Channel, guests: number, isEvening: boolean) {
  // Draws even when the share is 0, so the number of draws doesn't depend on the share.
  const maybe = (course: Course, share: number) => (chance.happens(share) ? [course] : [])
  const ofGuest = (): Course[] => {
    if (channel === 'counter') return ['coffee', ...maybe('dessert', 0.6)]
    if (isPacked(channel)) return ['quick', ...maybe('quick', 0.7), ...maybe('dessert', 0.15)]
    if (channel === 'bar') {
      const more = isEvening ? maybe('alcohol', 0.8) : []
      return [isEvening ? 'alcohol' : 'coffee', ...more, ...maybe('starter', 0.3)]
    }
    // Children come only with parties of three or more.
    const isChild = guests > 2 && chance.happens(0.08)
    if (isChild) return ['child', 'soft', ...maybe('dessert', 0.5)]
    const dish = !isEvening && chance.happens(0.25) ? 'lunch' : 'main'
    return [
      ...maybe('starter', isEvening ? 0.55 : 0.3),
      dish,
      ...maybe('side', 0.2),
      chance.happens(isEvening ? 0.6 : 0.15) ? 'alcohol' : 'soft',
      ...maybe('alcohol', isEvening ? 0.45 : 0),
      ...maybe('dessert', 0.3),
      ...maybe('coffee', 0.2),
    ]
  }
  return Array.from({ length: guests }, ofGuest).flat()
}

/** What a party has, dish by dish. Desserts and coffee are ordered when the plates are empty. */
function ordersOf(day: PastDay, { minute, rush }: Arrival, channel: Channel, guests: number) {
  const { chance, at, orderOf } = day
  const isTable = channel === 'table'
  // Guests who choose the same dish share one line with a higher quantity. The map keeps the order
  // in which dishes were first chosen.
  const ordered = new Map<string, { item: MenuItem; qty: number; isLate: boolean }>()
  for (const course of coursesOf(day, channel, guests, minute >= 16 * 60)) {
    const item = orderOf(course, chance)
    const isLate = isTable && (course === 'dessert' || course === 'coffee')
    const qty = (ordered.get(item?.id ?? '')?.qty ?? 0) + 1
    if (item) ordered.set(item.id, { item, qty, isLate })
  }
  const first = minute + (isTable ? chance.between(4, 11) : 1)
  const second = first + chance.between(45, 60)
  let lastServed = first
  const lines = [...ordered.values()].map(({ item, qty, isLate }): VisitLine => {
    const orderedAt = isLate ? second : first
    // From 0.6 up to 1.6 times the usual time. Ten minutes with a draw of 0.5 and a full rush take
    // 10 * 1.35, rounded up to 14.
    const pace = 0.6 + chance.next() * 0.5 + rush * 0.5
    const forgotten = chance.happens(0.005) ? 30 : 0
    const readyAt = orderedAt + Math.ceil((item.prepTimeMinutes ?? 2) * pace) + forgotten
    const servedAt = readyAt + chance.between(1, 4)
    // Payment and handing over are counted from the last dish served; without any lines this stays
    // at the first order.
    lastServed = Math.max(lastServed, servedAt)
    return {
      menuItemId: item.id,
      qty,
      unitPrice: item.price,
      discount: 0,
      orderedAt: at(orderedAt),
      readyAt: at(readyAt),
      servedAt: at(servedAt),
    }
  })
  return { lines, lastServed }
}

/**
 * Each share applies to what the earlier ones left: of guests served by staff on a usual day, 20%
 * pay in cash, 12% by blik and 68% by card.
 */
function methodOf({ chance, daysAgo }: PastDay, { provider, self }: Visit): Visit['method'] {
  if (provider) return 'prepaid'
  if (self && chance.happens(0.8)) return 'morenta'
  if (chance.happens(daysAgo === cashDay ? 0.85 : 0.2)) return 'cash'
  return chance.happens(0.15) ? 'blik' : 'card'
}

/**
 * Exported because the order of a visit takes this fee out of the charges again.
 */
export const deliveryFee = 9.9

/** Boxes, a bag and the way. */
function chargesOf({ channel, provider, lines }: Visit): number | undefined {
  if (!isPacked(channel)) return undefined
  // One for each dish that wasn't cancelled: three dishes with the venue's own courier cost 3 + 1
  // + 9.9 = 13.9.
  const boxes = lines.reduce((sum, { qty, cancelled }) => (cancelled ? sum : sum + qty), 0)
  return sumMoney([boxes, 1, channel === 'delivery' && !provider ? deliveryFee : 0])
}

/** How it went on at a table or the bar, up to the money. */
function seatedParty({ chance, at }: PastDay, visit: Visit, lastServed: number): Visit {
  const billWaitMin = chance.between(2, 9)
  const paidAt = at(lastServed + chance.between(8, 30) + billWaitMin)
  // Before discounts; the tip is a tenth of it in whole units, but at least 2: 84 gives 8, and 12
  // gives 2.
  const worth = visit.lines.reduce(
    (sum, { cancelled, qty, unitPrice }) => (cancelled ? sum : sum + qty * unitPrice),
    0,
  )
  const isUnheard = chance.happens(0.01)
  // Stays without a time of payment but keeps its method, so its lines still get a receipt number,
  // dated by the arrival.
  if (chance.happens(0.004)) return { ...visit, walkout: true }
  // Lines go to bills 1 and 2 in turn, and each bill later gets its own receipt. With more than
  // three lines, both have at least two.
  const isSplit = (visit.partySize ?? 0) > 2 && visit.lines.length > 3 && chance.happens(0.15)
  return {
    ...visit,
    ...(isSplit && {
      splitCount: 2,
      lines: visit.lines.map((line, index) => ({ ...line, billNo: 1 + (index % 2) })),
    }),
    paidAt,
    billWaitMin,
    tip: chance.happens(0.4) ? Math.max(2, Math.round(worth / 10)) : undefined,
    payFailed: visit.method !== 'cash' && chance.happens(0.02) ? 1 : undefined,
    callUnanswered: isUnheard || undefined,
    callReactMin: !isUnheard && chance.happens(0.3) ? chance.between(1, 6) : undefined,
  }
}
