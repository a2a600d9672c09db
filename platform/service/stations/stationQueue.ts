/*
 * Serves the screens where orders are made, and the list of dishes ready to be carried out. Lines
 * stay in their sessions: each request picks the stations it means, filters the lines of the
 * seated sessions and turns them into tickets, so nothing here is stored or has to be kept in
 * step. Tickets and ready dishes share one description of the line and differ in what is added to
 * it. Cards for refills, prep and the buffet come from their own modules and are joined to the
 * reply.
 */
import { round3 } from '../../../src/core/money.ts'
import type {
  StationKind,
  StationTicket,
  TicketRecipe,
  TicketTakeout,
} from '../../../src/station/records.ts'
import type { ReadyItem } from '../../../src/waiter/records.ts'
import { buffetCards, refillRows } from '../../buffet/stationCards.ts'
import { stationsOf } from '../../floor/stations.ts'
import { prepCards } from '../../prep/day.ts'
import { ingredientsOf } from '../../recipes/ingredients.ts'
import { portionOf } from '../../recipes/recipes.ts'
import { staff, type Endpoint } from '../../server/endpoint.ts'
import { choiceOf } from '../../server/inputs.ts'
import type { Venue } from '../../server/world.ts'
import { presentMembers } from '../../staff/roster.ts'
import { businessDay } from '../../venue/clock.ts'
import { workingDayOf } from '../../venue/workingDay.ts'
import { chatCount } from '../guests/chats.ts'
import { placeOf } from '../tables/places.ts'
import type { SessionLine, TableSession } from '../records.ts'
import { findLine, serviceOf } from '../service.ts'

/** The stations that a request is about: one by its id, or all of a kind. */
export function stationsMeant(venue: Venue, query: URLSearchParams) {
  const kind: StationKind = choiceOf(query.get('kind'), ['kitchen', 'bar'])
  const id = query.get('stationId')
  // An id narrows the kind but doesn't replace it: the id of a bar asked for with kind 'kitchen'
  // gives an empty list.
  return stationsOf(venue).filter((one) => one.kind === kind && (!id || one.id === id))
}

/** Whether the line still has to be made at one of these stations. */
export function waitsAt(stations: readonly { id: string }[]) {
  // Takes the stations first and returns the test for a line, so that it can be handed straight to
  // filter. Ready, cancelled and unconfirmed lines drop out, as does a line whose stationId is
  // none of these.
  return ({ status, stationId }: SessionLine) =>
    (status === 'new' || status === 'preparing') && stations.some(({ id }) => id === stationId)
}

/** Dish, guest and wishes, as tickets and the list of ready dishes show them. */
function described(venue: Venue, session: TableSession, line: SessionLine) {
  // Options are split in two: what the guest added or chose, and what has to be left out. The
  // place is spread last and read from the session, so a moved party shows its new table on the
  // next request.
  const { id, menuItemId, name, shortName, qty, portionName, diner, note, billNo } = line
  return {
    id,
    sessionId: session.id,
    menuItemId,
    name,
    shortName,
    qty,
    portionName,
    diner,
    note,
    seatNo: billNo,
    options: line.options.filter(({ removal }) => !removal).map(({ optionName }) => optionName),
    removals: line.options.filter(({ removal }) => removal).map(({ optionName }) => optionName),
    ...placeOf(venue, session),
  }
}

/** The kitchen needn't know where a guest lives. */
function onTicket({ channel, pickupCode, slotAt, serveMode, contactName }: TicketTakeout) {
  return { channel, pickupCode, slotAt, serveMode, contactName }
}

/**
 * Expects a line that passed waitsAt: whatever isn't 'preparing' is shown as 'new'. Without a
 * diner on the line canAsk is false, and an empty chat leaves the count out.
 */
function ticket(venue: Venue, session: TableSession, line: SessionLine): StationTicket {
  const { cancelRequest, diner, chat } = line
  return {
    ...described(venue, session, line),
    status: line.status === 'preparing' ? 'preparing' : 'new',
    createdAt: line.createdAt,
    delayMinutes: line.delayMinutes,
    prepTimeMinutes: line.prepTimeMinutes,
    prepEtaMinutes: line.prepEtaMinutes,
    readyEtaAt: line.readyEtaAt,
    takeout: session.takeout && onTicket(session.takeout),
    objectType: session.objectType,
    guestLang: line.guestLang,
    addOn: line.addOn,
    noteOriginal: line.noteOriginal,
    cancelState: line.cancelState,
    cancelRequestScope: cancelRequest?.scope,
    cancelRequestReason: cancelRequest?.reason,
    canAsk: diner !== undefined,
    chat: chat.length ? chatCount(line) : undefined,
  }
}

/**
 * A line without readyAt falls back to the time it was created, so the list always has a text to
 * sort by.
 */
function readyItem(venue: Venue, session: TableSession, line: SessionLine): ReadyItem {
  return { ...described(venue, session, line), readyAt: line.readyAt ?? line.createdAt }
}

/** What goes into the line as it was ordered, all portions together. */
function ticketRecipe(venue: Venue, line: SessionLine): TicketRecipe {
  // A quantity of 0.2 ordered 3 times at a portionFactor of 0.5 gives 0.2 × 3 × 0.5 = 0.3;
  // rounding removes the tail of the floating-point product. An ingredient the venue no longer
  // lists is skipped, and if none is left hasRecipe is false.
  const lines = portionOf(venue, line.menuItemId).flatMap(({ ingredientId, quantity }) => {
    const ingredient = ingredientsOf(venue).get(ingredientId)
    if (!ingredient) return []
    const { name, unit } = ingredient
    return { name, unit, quantity: round3(quantity * line.qty * line.portionFactor) }
  })
  return { hasRecipe: lines.length > 0, lines }
}

export const stationQueueEndpoints: Endpoint[] = [
  staff('GET', '/station/queue', ({ world, venue, user, query }) => {
    const stations = stationsMeant(venue, query)
    const { open, carriedOpen } = workingDayOf(venue)
    // Only tells the screen where its stations come from; the tickets are the same whether or not
    // the user is on the roster.
    const onRoster = presentMembers(world, venue).some(({ userId }) => userId === user.id)
    // Oldest first. The times are compared as text, which gives the order in time while they all
    // have the same ISO form. Refill rows are put after the sorted tickets and take no part in the
    // sorting.
    const tickets = serviceOf(venue)
      .sessions.filter(({ status }) => status === 'seated')
      .flatMap((session) =>
        session.lines.filter(waitsAt(stations)).map((line) => ticket(venue, session, line)),
      )
      .sort((a, b) => a.createdAt.localeCompare(b.createdAt))
    return {
      orders: [...tickets, ...refillRows(venue, stations)],
      production: [...prepCards(venue, stations), ...buffetCards(venue, stations)],
      businessDay: businessDay(venue),
      stationsSource: onRoster ? 'roster' : 'role',
      stations: stations.map(({ name }) => name),
      dayClosed: !open,
      carriedOpen,
    }
  }),

  staff('GET', '/station/workplace', ({ venue, query }) => {
    return { name: stationsMeant(venue, query)[0]?.name ?? '' }
  }),

  staff('GET', '/station/items/:id/recipe', ({ venue, params }) =>
    ticketRecipe(venue, findLine(venue, params.id).line),
  ),

  staff('GET', '/sessions/ready', ({ venue }) =>
    serviceOf(venue)
      .sessions.filter(({ status, objectType }) => status === 'seated' && objectType === 'table')
      .flatMap((session) =>
        session.lines
          .filter(({ status }) => status === 'ready')
          .map((line) => readyItem(venue, session, line)),
      )
      .sort((a, b) => a.readyAt.localeCompare(b.readyAt)),
  ),
]
