/*
 * Answers an import in two steps that share nothing but what the client sends back. Uploaded
 * photos yield a fixed sample card and leave the menu alone; the commit builds categories and
 * dishes from its body, cuts long names, appends the result to the menu and announces the change.
 * A simulation call can leave a reason in the venue's state, and the next valid upload uses it up
 * as its refusal.
 */
import type {
  ImportedMenu,
  MenuCommit,
  MenuImportResult,
  ShortenedName,
} from '../../../src/menu/draft/records.ts'
import { stationsOf } from '../../floor/stations.ts'
import { Refusal, type Endpoint } from '../../server/endpoint.ts'
import { listOf } from '../../server/inputs.ts'
import { sim } from '../../server/simulation.ts'
import { stateOf, type Venue } from '../../server/world.ts'
import { owners } from '../../venue/rights.ts'
import { menuChanged } from '../menuChanges.ts'
import { newCategory, newDish } from './editing.ts'
import { menuOf } from '../menu.ts'
import { splitName } from './splitName.ts'

/** Why the next photos can't be read. */
const nextRefusal = stateOf((_venue: Venue) => ({ reason: '' }))

/** Nobody looks at pictures here: every printed menu reads like this one. */
function readMenu(venue: Venue): ImportedMenu {
  // Gives undefined for a venue without a station of that kind, and the dishes then go out without
  // one.
  const stationOf = (kind: string) => stationsOf(venue).find((one) => one.kind === kind)?.id
  const [kitchen, bar] = [stationOf('kitchen'), stationOf('bar')]
  return {
    categories: [
      {
        name: 'ZUPY',
        items: [
          { name: 'Zupa dnia', price: 18, prepTimeMinutes: 4, prepStationId: kitchen },
          {
            name: 'Krem z pieczonej dyni',
            shortName: 'Dynia',
            price: '24,50',
            description: 'z imbirem i pestkami',
            prepTimeMinutes: 5,
            prepStationId: kitchen,
          },
        ],
      },
      {
        name: 'DANIA GŁÓWNE',
        items: [
          {
            name: 'Pieczony filet z kurczaka zagrodowego, purée ziemniaczane, młoda marchewka i sos tymiankowy',
            shortName: 'Filet',
            price: 46,
            description: 'podajemy z sałatą',
            prepTimeMinutes: 18,
            prepStationId: kitchen,
          },
          { name: 'Pierogi z mięsem', price: 34, prepTimeMinutes: 12, prepStationId: kitchen },
          { name: 'Placki ziemniaczane', price: 29, prepStationId: kitchen },
        ],
      },
      {
        name: 'NAPOJE',
        items: [
          { name: 'Lemoniada', price: 16, prepTimeMinutes: 3, prepStationId: bar },
          { name: 'Herbata', price: 12, prepTimeMinutes: 3, prepStationId: bar },
        ],
      },
    ],
  }
}

export const menuImportEndpoints: Endpoint[] = [
  owners<{ files?: unknown }>('POST', '/menu/import', (call): MenuImportResult => {
    const { venue, body } = call
    // Wrapping and flattening lets a single file and a list of files pass the same check. It
    // stands before the reason is read, so a request without files doesn't use up a prepared
    // refusal.
    if (![body.files].flat().some((file) => file instanceof File)) {
      throw new Refusal(400, 'BAD_REQUEST')
    }
    // Copied out before the reset below, which writes to the same state object; the other way
    // round the reason would be lost.
    const { reason } = nextRefusal(venue)
    nextRefusal(venue).reason = ''
    return reason ? { success: false, reason } : readMenu(venue)
  }),

  owners<MenuCommit>('POST', '/menu/import/commit', (call) => {
    const { venue, body } = call
    // Filled by the mapping below as a side effect, which has run to its end before the reply is
    // built.
    const shortenedNames: ShortenedName[] = []
    const categories = listOf(body.categories).map(({ name, vatCode, items }) => ({
      ...newCategory(name, vatCode),
      items: items.map((item) => {
        const { changed, name: short, tail } = splitName(item.name)
        // Covers names that fit as well as long ones without any place to cut.
        if (!changed) return newDish(item)
        shortenedNames.push({ from: item.name, to: short })
        // The cut tail goes before the description that was sent; whichever of the two is missing
        // is left out, so no stray space remains.
        const description = [tail, item.description].filter(Boolean).join(' ')
        return newDish({ ...item, name: short, description })
      }),
    }))
    // Pushed only once every category is built, so an error on the way leaves the menu as it was.
    menuOf(venue).push(...categories)
    menuChanged(call)
    return { shortenedNames }
  }),
]

export const menuSimulations = [
  sim<{ reason?: string }>('/menu-import', ({ venue, body }) => {
    nextRefusal(venue).reason = body.reason ?? 'unreadable'
  }),
]
