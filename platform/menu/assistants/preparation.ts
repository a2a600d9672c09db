/*
 * Suggests cooking minutes and preparation stations for dishes, and writes the answers that are
 * sent back. The suggesting routes only read the menu; both apply routes hand their rows to
 * change, which reads and looks up each row before it writes the first. Suggestions lean on what
 * dishes of the same category already have, then on whether the category's name looks like drinks.
 * Nothing is remembered between suggesting and applying: what gets written comes from the request
 * alone.
 */
import type {
  PrepTimeSuggestion,
  StationProposal,
  StationProposals,
} from '../../../src/menu/assistants/records.ts'
import { stationsOf } from '../../floor/stations.ts'
import { idOf } from '../../seed/idOf.ts'
import { Refusal, type Endpoint, type StaffCall } from '../../server/endpoint.ts'
import { choiceOf, numberOf } from '../../server/inputs.ts'
import { nextEdit } from '../../server/staleEdit.ts'
import type { Venue } from '../../server/world.ts'
import { owners } from '../../venue/rights.ts'
import { changeItem, findItem, menuOf } from '../menu.ts'
import { menuChanged } from '../menuChanges.ts'
import type { MenuCategory, MenuItem } from '../records.ts'

/**
 * The stems are unanchored, so endings don't matter: "piw" matches both "piwo" and "piwa". A stem
 * also matches in the middle of a word, which counts when adding a short one.
 */
const poured = /napoj|napoi|kaw|herbat|lemoniad|sok|piw|win|drink|koktajl|alkohol/

const isDrinks = ({ name }: MenuCategory) => poured.test(idOf(name))

/** What most of the values are. */
function usual<Value>(values: readonly Value[]): Value | undefined {
  // The sort is stable, so on a tie the value met first wins: 8, 12, 12, 8 gives 8. An empty list
  // gives undefined, which the callers replace with ??.
  const times = (value: Value) => values.filter((one) => one === value).length
  return [...values].sort((one, other) => times(other) - times(one))[0]
}

/** What the dishes beside it take; else what bar and kitchen usually need. */
function minutesFor(category: MenuCategory): number {
  // Dishes without a time drop out here, so null can't win: 8, null, 8, 15 gives 8.
  const known = category.items.flatMap(({ prepTimeMinutes }) => prepTimeMinutes ?? [])
  return usual(known) ?? (isDrinks(category) ? 4 : 12)
}

function suggestTimes(venue: Venue, all: boolean): PrepTimeSuggestion[] {
  return menuOf(venue).flatMap((category) =>
    category.items
      .filter(({ prepTimeMinutes }) => all || prepTimeMinutes === null)
      .map(({ id, name, prepTimeMinutes }) => ({
        itemId: id,
        name,
        categoryName: category.name,
        currentMinutes: prepTimeMinutes,
        suggestedMinutes: minutesFor(category),
      })),
  )
}

function proposeStations(venue: Venue): StationProposals {
  const stations = stationsOf(venue).filter(({ isActive }) => isActive)
  // A dish whose station is switched off or gone counts as having none, and is proposed again.
  const isKnown = ({ prepStationId }: MenuItem) => stations.some(({ id }) => id === prepStationId)
  const proposals = menuOf(venue).flatMap((category): StationProposal[] => {
    const { id, name, items } = category
    const open = items.filter((item) => !isKnown(item))
    const kind = isDrinks(category) ? 'bar' : 'kitchen'
    // First the station most used by the category's other dishes, then the first active one of the
    // fitting kind, then any active one. Without active stations this is undefined and the
    // category is skipped.
    const station =
      usual(items.filter(isKnown).map(({ prepStationId }) => prepStationId)) ??
      (stations.find((one) => one.kind === kind) ?? stations[0])?.id
    if (!open.length || !station) return []
    return [
      {
        categoryId: id,
        categoryName: name,
        menuItemIds: open.map((item) => item.id),
        sample: open.slice(0, 3).map((item) => item.name),
        stationId: station,
      },
    ]
  })
  return { proposals, stations: stations.map(({ id, name, kind }) => ({ id, name, kind })) }
}

/** Writes the same field of many dishes: all of them or none. */
function change<Row>(
  call: StaffCall,
  rows: readonly Row[] = [],
  read: (row: Row) => Partial<MenuItem> & { id: string },
) {
  const { venue, user } = call
  const changes = rows.map(read)
  const items = changes.map(({ id }) => findItem(venue, id))
  // Writing starts only after the rows above have been read and found, so one that throws there
  // leaves the menu as it was. Changes and items share their index.
  for (const [index, item] of items.entries()) {
    changeItem(venue, item.id, { ...changes[index], ...nextEdit(item, user) })
  }
  menuChanged(call)
  return { updated: items.length }
}

interface TimesBody {
  times?: { itemId: string; minutes: number }[]
}

interface StationsBody {
  assignments?: { menuItemId: string; stationId: string }[]
}

export const preparationAssistantEndpoints: Endpoint[] = [
  owners<{ scope?: unknown }>('POST', '/menu/prep-times/suggest', ({ venue, body }) =>
    suggestTimes(venue, choiceOf(body.scope, ['missing', 'all']) === 'all'),
  ),

  owners<TimesBody>('POST', '/menu/prep-times/apply', (call) =>
    change(call, call.body.times, ({ itemId, minutes }) => {
      return { id: itemId, prepTimeMinutes: numberOf(minutes, 1, 180) }
    }),
  ),

  owners('POST', '/menu/assign-stations', ({ venue }) => proposeStations(venue)),

  owners<StationsBody>('POST', '/menu/assign-stations/apply', (call) => {
    const stations = stationsOf(call.venue)
    return change(call, call.body.assignments, ({ menuItemId, stationId }) => {
      // Thrown while rows are still being read, so one unknown station refuses the whole list.
      if (!stations.some(({ id }) => id === stationId)) throw new Refusal(404, 'NOT_FOUND')
      return { id: menuItemId, prepStationId: stationId }
    })
  }),
]
