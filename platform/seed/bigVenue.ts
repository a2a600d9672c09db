import type { FloorTable } from '../../src/floor/records.ts'
import { bookingsOf, type Booking } from '../reservations/bookings.ts'
import { allItems } from '../menu/menu.ts'
import { floorOf } from '../floor/plan.ts'
import { room, tablesIn } from '../floor/seed.ts'
import { hireMany } from '../schedule/seed/bigCrew.ts'
import { sim, type Simulation } from '../server/simulation.ts'
import { newId, type Venue } from '../server/world.ts'
import { venueTime } from '../venue/clock.ts'
import { fillPlan, fillStore, lengthenMenu } from './longLists.ts'
import { newLines } from '../service/newLines.ts'
import { newSession } from '../service/tables/newSession.ts'
import { minutesAgo, usualOptions } from '../service/seed/evening.ts'
import { serviceOf } from '../service/service.ts'
import { fillDay } from '../stats/book/fullDay.ts'

interface Sizes {
  tables?: number
  /** Order lines that the stations still have to make. */
  tickets?: number
  /** How many dishes the card has then. */
  dishes?: number
  /** Today's bookings in the hall: parties of two hours, from noon on. */
  bookings?: number
  /** How many stock cards the store room has then. */
  cards?: number
  /** What the hot kitchen has to make ahead today, beside what it has to already. */
  planned?: number
  /** How many more people work here, each with a month of shifts. */
  people?: number
  /** How many visits today's journal has then. */
  visits?: number
}

const perRow = 10
const spacing = 210

function hallBookings(venue: Venue, tables: FloorTable[], count: number): Booking[] {
  const [hours = 0, minutes = 0] = venueTime(venue).split(':').map(Number)
  const noon = Date.now() + (12 * 60 - hours * 60 - minutes) * 60_000
  return Array.from({ length: count }, (_, index) => {
    const sitting = Math.floor(index / tables.length)
    const startsAfter = sitting * 120 + (index % 4) * 15
    const moment = (after: number) => new Date(noon + after * 60_000).toISOString()
    return {
      id: newId(),
      startAt: moment(startsAfter),
      endAt: moment(startsAfter + 90),
      partySize: 2 + (index % 5),
      guestName: `Gość ${index + 1}`,
      guestPhone: `+48 600 ${String(100_000 + index).replace(/(...)$/, ' $1')}`,
      status: 'reserved',
      tableIds: [tables[index % tables.length]?.id ?? ''],
      guestAuthorized: false,
    }
  })
}

/** One more room, as full as a wedding: for measuring how the screens bear it. */
export const bigVenueSimulations: Simulation[] = [
  sim<Sizes>('/big-venue', ({ world, venue, body, publish }) => {
    const { tables: count = 60, tickets = 120, dishes: onCard = 0, bookings = 0 } = body
    lengthenMenu(venue, onCard)
    fillStore(venue, body.cards ?? 0)
    fillPlan(venue, body.planned ?? 0)
    publish('prep.changed')
    hireMany(world, venue, body.people ?? 0)
    publish('schedule.changed')
    fillDay(venue, body.visits ?? 0)
    if (!count) return {}
    const rows = Math.ceil(count / perRow)
    const hall = room(newId(), 'Wielka sala', perRow * spacing, rows * spacing)
    const tables = tablesIn(
      hall,
      Array.from({ length: count }, (_, index) => ({
        label: `W${index + 1}`,
        posX: (index % perRow) * spacing + 65,
        posY: Math.floor(index / perRow) * spacing + 65,
      })),
    )
    const dishes = allItems(venue).filter(({ prepStationId }) => prepStationId)
    const sessions = tables.map(({ id: tableId }) => newSession('table', { tableId }))
    for (let ticket = 0; ticket < tickets; ticket++) {
      const session = sessions[ticket % sessions.length]
      const dish = dishes[ticket % dishes.length]
      if (!session || !dish) break
      const input = { menuItemId: dish.id, qty: 1, optionIds: usualOptions(venue, dish.id) }
      session.lines.push(
        ...newLines(venue, session, [input], { orderedAt: minutesAgo(ticket % 30) }),
      )
    }
    floorOf(venue).rooms.push(hall)
    floorOf(venue).tables.push(...tables)
    bookingsOf(venue).push(...hallBookings(venue, tables, bookings))
    serviceOf(venue).sessions.push(...sessions)
    publish('table.state.changed')
    publish('order.changed')
    return { roomId: hall.id }
  }),
]
