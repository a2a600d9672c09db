/*
 * Sets up a running evening: parties at tables and on bar stools, the takeouts, the guests'
 * requests and a history to match. Each party becomes a session first, then its order text is read
 * into lines, and only then are payment and special wishes laid over those lines. The history is
 * derived last from the finished sessions. All times are counted back from now.
 */
import { defaultOptionIds } from '../../../src/ordering/optionRules.ts'
import type { SessionHistoryEvent } from '../../../src/history/records.ts'
import type { GuestRequest, OrderLineStatus } from '../../../src/waiter/records.ts'
import { cashierLike } from '../../fiscal/cashiers.ts'
import { barsOf, tableByLabel } from '../../floor/plan.ts'
import { findDish } from '../../menu/menu.ts'
import { questionsOf } from '../../menu/questions.ts'
import { newId, type Venue } from '../../server/world.ts'
import { newLines } from '../newLines.ts'
import { newSession } from '../tables/newSession.ts'
import type { TableSession } from '../records.ts'
import type { Service } from '../service.ts'
import { parties } from './parties.ts'
import { seedTakeouts } from './takeouts.ts'

export function seedEvening(venue: Venue): Service {
  const [bar] = barsOf(venue)
  // A new venue starts empty, and so does one without a bar, since the stool parties need a bar to
  // sit at.
  if (venue.isNew || !bar) return { sessions: [], requests: [], history: [] }
  const sessions = parties.map((party) => {
    // A number in `at` is a stool, a text is a table label. What is left in `given` are session
    // fields, and being spread last they win over the values worked out here.
    const { at, since, paid, waits, orders = '', wishes = {}, receiptNo, ...given } = party
    const isStool = typeof at === 'number'
    const session = newSession(isStool ? 'bar' : 'table', {
      ...(isStool
        ? { barElementId: bar.id, stoolNo: at }
        : { tableId: tableByLabel(venue, at)?.id }),
      openedAt: minutesAgo(since).toISOString(),
      waitsSince: waits ? minutesAgo(waits).toISOString() : undefined,
      ...given,
    })
    seedOrders(venue, session, orders)
    const paidAt = paid && minutesAgo(paid).toISOString()
    for (const line of session.lines) {
      // Wishes come last, so a dish can have its own receipt number or payment time instead of the
      // party's. They go by menu item id: two lines of the same dish get the same wishes.
      Object.assign(line, { receiptNo, paidAt }, wishes[line.menuItemId])
    }
    return session
  })
  // Added before the history is made, so that takeouts have their events in it too.
  sessions.push(...seedTakeouts(venue))
  const waiter = cashierLike(venue, 'Kasia')
  const history = sessions.flatMap((session) => pastEvents(session, waiter))
  return { sessions, requests: guestRequests(), history }
}

/** Reads lines such as "22 ready 1 kaczka-z-jablkami" into the session. */
export function seedOrders(venue: Venue, session: TableSession, orders: string) {
  for (const ordered of orders.trim().split('\n').filter(Boolean)) {
    // The fields are split at single spaces, so a double space would shift them. The status is
    // taken as written, without a check.
    const [minutes, status, qty, menuItemId = ''] = ordered.trim().split(' ')
    const input = { menuItemId, qty: Number(qty), optionIds: usualOptions(venue, menuItemId) }
    const [line] = newLines(venue, session, [input], {
      orderedAt: minutesAgo(Number(minutes)),
    })
    if (!line) continue
    // A ready dish counts as ready at its estimated time, or when it was ordered if there is no
    // estimate.
    const readyAt = status === 'ready' ? (line.readyEtaAt ?? line.createdAt) : undefined
    // Dishes of the same minute were ordered together.
    const addOn = orders.trim().split(' ')[0] !== minutes
    // `addOn` compares the minutes as text with those of the first row. With rows starting "40"
    // and "22", the second is an add-on; another "40" isn't.
    const order = {
      status: status as OrderLineStatus,
      readyAt,
      addOn,
      takenBy: cashierLike(venue, 'Kasia'),
    }
    session.lines.push({ ...line, ...order })
  }
}

/** What the dish is served with when nobody says anything. */
export function usualOptions(venue: Venue, menuItemId: string): string[] {
  const dish = findDish(venue, menuItemId)
  return defaultOptionIds({ optionGroups: questionsOf(venue, dish) })
}

export function minutesAgo(minutes: number): Date {
  return new Date(Date.now() - minutes * 60_000)
}

function pastEvents({ id: sessionId, openedAt, lines, status }: TableSession, actor: string) {
  // Events stand in the order of the lines and aren't sorted by time.
  const events: SessionHistoryEvent[] = [{ sessionId, type: 'opened', time: openedAt, actor }]
  for (const { createdAt, name, qty } of lines) {
    const detail = `${qty}× ${name}`
    events.push({ sessionId, type: 'order_added', time: createdAt, actor, detail })
  }
  if (status === 'closed') {
    // The last line that was paid gives the closing time; without one, the session closes at the
    // moment it opened.
    const time = lines.findLast(({ paidAt }) => paidAt)?.paidAt ?? openedAt
    events.push({ sessionId, type: 'closed', time, actor })
  }
  return events
}

function guestRequests(): GuestRequest[] {
  const requests: Omit<GuestRequest, 'id'>[] = [
    { kind: 'bring', text: 'Krzesełko dla dziecka', tableLabel: '4', overdue: true },
    { kind: 'question', text: 'Czy kaczka jest bez glutenu?', tableLabel: '10', overdue: false },
    {
      kind: 'move',
      text: 'Stolik bliżej okna, jeśli się zwolni',
      tableLabel: 'T1',
      overdue: false,
    },
    { kind: 'special', text: 'Świeczka na torcie o 20:00', overdue: false },
  ]
  return requests.map((request) => ({ id: newId(), ...request }))
}
