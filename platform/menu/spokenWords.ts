/*
 * Matches pieces of a spoken order to dishes, giving a list of ids for each piece in the order
 * they came. Dish names are folded so that they can be compared with folded words.
 */
import { tokenizeOrder } from '../../src/ordering/spokenOrder/orderTokens.ts'
import { foldText, voiceWords } from '../../src/ordering/spokenOrder/voiceWords.ts'
import { staff, type Endpoint } from '../server/endpoint.ts'
import { allItems } from './menu.ts'

interface SpokenBody {
  fragments?: unknown
  lang?: unknown
}

/** What devices couldn't find on the menu: here a dish fits when its name holds every word. */
export const spokenWordEndpoints: Endpoint[] = [
  staff<SpokenBody>('POST', '/menu/voice-match', ({ venue, body }) => {
    const words = voiceWords(String(body.lang ?? 'pl'))
    const names = allItems(venue).map(({ id, name }) => ({ id, name: foldText(name) }))
    // Reads at most eight fragments; anything but an array counts as none.
    const fragments = Array.isArray(body.fragments) ? body.fragments.slice(0, 8) : []
    return fragments.map((fragment) => {
      const said = tokenizeOrder(String(fragment), words).filter(
        ({ fold, num }) => num === undefined && !words.fillers.has(fold) && !words.weak.has(fold),
      )
      const fits = ({ name }: { name: string }) => said.every(({ fold }) => name.includes(fold))
      // With no words left, every() would hold for all dishes, so such a fragment gets no ids.
      return { ids: said.length ? names.filter(fits).map(({ id }) => id) : [] }
    })
  }),
]
