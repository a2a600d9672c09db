import { roundMoney } from '../../../../src/core/money.ts'
import type { MenuItem } from '../../../menu/records.ts'
import { seedFloor } from '../../../floor/seed.ts'
import { weekdayOf } from '../../../venue/clock.ts'
import type { Chance } from '../chance.ts'
import type { Visit, VisitLine } from '../records.ts'
import { crewAt, serversAt } from './crew.ts'
import type { Course, guestTaste } from './taste.ts'

/** Where and when guests come in. Minutes count from midnight of the business day. */
export interface Arrival {
  venue: string
  today: string
  day: string
  minute: number
  /** A minute of this day as a moment. */
  at(minute: number): string
  /** The busier, the longer everything takes. */
  rush: number
  chance: Chance
  orderOf: ReturnType<typeof guestTaste>
}

type Channel = Visit['channel']

const channelShares: Record<Channel, number> = {
  table: 64,
  bar: 10,
  counter: 9,
  pickup: 7,
  delivery: 10,
}

const channels = Object.keys(channelShares) as Channel[]

/** Somebody whose discounts and cancellations an owner would want to talk about. */
const generous = 'Ewa'
const cashDayDistance = 12

const tables = seedFloor().tables.filter(({ roomId }) => roomId !== 'bufet')

function coursesOf(channel: Channel, guests: number, { chance, minute }: Arrival): Course[] {
  const isEvening = minute >= 17 * 60
  const course = (name: Course, share: number) => (chance.happens(share) ? [name] : [])
  const each = (order: () => Course[]) => Array.from({ length: guests }, order).flat()
  switch (channel) {
    case 'table':
      return each(() => [
        ...course('starter', isEvening ? 0.5 : 0.35),
        'main',
        ...course('side', 0.2),
        chance.happens(isEvening ? 0.55 : 0.15) ? 'alcohol' : 'soft',
        ...course('alcohol', isEvening ? 0.35 : 0),
        ...course('dessert', 0.35),
        ...course('coffee', 0.3),
      ])
    case 'bar':
      return each(() => [
        isEvening ? 'alcohol' : 'coffee',
        ...course('alcohol', isEvening ? 0.7 : 0),
        ...course('starter', 0.25),
      ])
    case 'counter':
      return each(() => ['coffee', ...course('dessert', 0.6)])
    default:
      return each(() => ['quick', ...course('dessert', 0.15)])
  }
}

/** The same dishes go on one line. */
function orderedItems(courses: readonly Course[], { chance, orderOf }: Arrival) {
  const ordered = new Map<string, { item: MenuItem; qty: number; course: Course }>()
  for (const course of courses) {
    const item = orderOf(course, chance)
    if (!item) continue
    const before = ordered.get(item.id)
    ordered.set(item.id, { item, course, qty: (before?.qty ?? 0) + 1 })
  }
  return [...ordered.values()]
}

/** Desserts and coffee are ordered when the plates are empty. */
const secondRound: readonly Course[] = ['dessert', 'coffee']

function linesOf(courses: readonly Course[], arrival: Arrival, isTable: boolean): VisitLine[] {
  const { chance, minute, rush, at } = arrival
  const first = minute + (isTable ? chance.between(4, 11) : 1)
  return orderedItems(courses, arrival).map(({ item, qty, course }) => {
    const later = isTable && secondRound.includes(course) ? chance.between(45, 60) : 0
    const minutes = (item.prepTimeMinutes ?? 2) * (0.6 + chance.next() * 0.6 + rush * 0.4)
    const isForgotten = chance.happens(0.006)
    const ready = first + later + Math.max(1, Math.round(minutes)) + (isForgotten ? 30 : 0)
    return {
      menuItemId: item.id,
      qty,
      unitPrice: item.price,
      discount: 0,
      orderedAt: at(first + later),
      readyAt: at(ready),
      servedAt: at(ready + chance.between(1, 4)),
    }
  })
}

/** Ways in which a line brings less than the card says. */
function reduced(line: VisitLine, visit: Visit, { chance, day, today }: Arrival): VisitLine {
  const { staffId = '' } = visit
  const worth = line.unitPrice * line.qty
  const isGenerous = staffId === generous
  const off = (share: number) => roundMoney(worth * share)
  if (chance.happens(isGenerous ? 0.05 : 0.012)) {
    const afterUse = chance.happens(isGenerous ? 0.6 : 0.15)
    const made = afterUse ? {} : { readyAt: undefined, servedAt: undefined }
    return { ...line, ...made, cancelled: true, cancelledBy: staffId, afterUse }
  }
  if (visit.self) return line
  if (chance.happens(isGenerous ? 0.03 : 0.004)) {
    return { ...line, discount: off(1), discountKind: 'option', discountBy: staffId }
  }
  if (chance.happens(isGenerous ? 0.08 : 0.015)) {
    const promotionId = 'na-przeprosiny'
    return { ...line, discount: off(0.5), discountKind: 'staff', discountBy: staffId, promotionId }
  }
  const isFriday = weekdayOf(day) === 4
  if (isFriday && line.menuItemId.startsWith('pierogi') && chance.happens(0.4)) {
    return {
      ...line,
      discount: off(0.2),
      discountKind: 'promotion',
      promotionId: 'pierogowy-piatek',
    }
  }
  const isSweetWeek = Date.parse(today) - Date.parse(day) < 10 * 86_400_000
  if (isSweetWeek && /sernik|szarlotka|beza|lody|panna|fondant/.test(line.menuItemId)) {
    return {
      ...line,
      discount: off(0.15),
      discountKind: 'promotion',
      promotionId: 'slodki-tydzien',
    }
  }
  return line
}

function methodOf(visit: Visit, { chance, day, today }: Arrival): Visit['method'] {
  if (visit.provider) return 'prepaid'
  if (visit.self) return chance.happens(0.8) ? 'morenta' : 'card'
  const distance = (Date.parse(today) - Date.parse(day)) / 86_400_000
  const cash = distance === cashDayDistance ? 0.8 : 0.2
  if (chance.happens(cash)) return 'cash'
  return chance.happens(0.15) ? 'blik' : 'card'
}

/** What is charged with an order that is taken away. */
function chargesOf({ channel, provider, lines }: Visit): number | undefined {
  if (channel !== 'pickup' && channel !== 'delivery') return undefined
  const boxes = lines.reduce((sum, { qty }) => sum + qty, 0)
  return boxes + 1 + (channel === 'delivery' && !provider ? 9.9 : 0)
}

export function partyOf(arrival: Arrival, id: string): Visit {
  const { venue, day, minute, at, chance } = arrival
  const canDeliver = venue === 'Demo' && crewAt('courier', arrival).length > 0
  const open = canDeliver ? channels : channels.filter((channel) => channel !== 'delivery')
  const channel = chance.pick(open, (one) => channelShares[one]) ?? 'table'
  const table = channel === 'table' ? chance.pick(tables) : undefined
  const isTakeout = channel === 'pickup' || channel === 'delivery'
  const most = table?.maxCapacity ?? 2
  const partySize = Math.min(
    most,
    chance.pick([1, 2, 3, 4, 5, 6], (n) => [1, 8, 4, 4, 1, 1][n - 1] ?? 0) ?? 2,
  )
  const self = chance.happens(isTakeout ? 0.6 : 0.12)
  const origins = table && !self && chance.happens(0.35) ? 'reservation' : 'walkin'
  const provider =
    isTakeout && self && chance.happens(0.4) ? chance.pick(['pyszne', 'glovo']) : undefined
  const skill = channel === 'table' ? 'waiter' : 'bar'
  const draft: Visit = {
    id,
    day,
    startAt: at(minute),
    channel,
    origin: self ? 'guest' : origins,
    ...(table && { tableLabel: table.label }),
    ...(channel === 'bar' && { stoolNo: chance.between(1, 8) }),
    provider,
    ...(table && { partySize }),
    staffId: chance.pick(serversAt(venue, skill, arrival)),
    self,
    status: 'closed',
    lines: linesOf(coursesOf(channel, partySize, arrival), arrival, table !== undefined),
  }
  return outcomeOf(draft, arrival)
}

/** How the visit went, and how it was paid. */
function outcomeOf(draft: Visit, arrival: Arrival): Visit {
  const { chance, at, minute } = arrival
  const { channel, origin } = draft
  if (origin === 'reservation' && chance.happens(0.08)) {
    return { ...draft, status: 'noshow', staffId: undefined, lines: [] }
  }
  if (chance.happens(0.012)) {
    const lines = draft.lines.map((line) => ({
      ...line,
      readyAt: undefined,
      servedAt: undefined,
      cancelled: true,
      cancelledBy: draft.staffId,
    }))
    return { ...draft, status: 'cancelled', lines }
  }
  const lines = draft.lines.map((line) => reduced(line, draft, arrival))
  const visit = { ...draft, lines }
  const lastServed = lines.reduce(
    (last, { servedAt = '' }) => (servedAt > last ? servedAt : last),
    '',
  )
  const since = lastServed ? (Date.parse(lastServed) - Date.parse(at(minute))) / 60_000 : 10
  const isSeated = channel === 'table' || channel === 'bar'
  const stays = since + (isSeated ? chance.between(8, 35) : 0)
  const paidAt = isSeated ? at(minute + stays) : at(minute + 1)
  const method = methodOf(visit, arrival)
  const paid: Visit = { ...visit, method, paidAt, charges: chargesOf(visit) }
  if (channel === 'delivery') {
    const couriers = draft.provider === 'glovo' ? [] : crewAt('courier', arrival)
    return { ...paid, courierId: chance.pick(couriers), handedOverAt: at(minute + since + 6) }
  }
  if (!isSeated) return paid
  if (chance.happens(0.003)) return { ...paid, walkout: true, paidAt: undefined }
  const worth = lines.reduce(
    (sum, line) => (line.cancelled ? sum : sum + line.unitPrice * line.qty - line.discount),
    0,
  )
  return {
    ...paid,
    ...(chance.happens(0.4) && { tip: Math.max(2, Math.round(worth / 10)) }),
    ...(method !== 'cash' && chance.happens(0.02) && { payFailed: 1 }),
    ...(chance.happens(0.3) && { callReactMin: chance.between(1, 6) }),
    ...(chance.happens(0.01) && { callUnanswered: true, callReactMin: undefined }),
    billWaitMin: chance.between(2, 9),
  }
}
