/*
 * Offers the advisor to owners in two ways: with answers picked from fixed choices, or with a wish
 * in their own words. A wish is searched for known word stems, the stems become answers, and the
 * gaps are filled with the usual ones. Both ways end in the same proposals, and the second also
 * returns what was understood.
 */
import { foldPolishText } from '../../../src/core/i18n/foldPolishText.ts'
import type {
  AdvisorAnswers,
  AdvisorReading,
  AdvisorReadingReply,
} from '../../../src/offers/advisor/records.ts'
import type { Endpoint } from '../../server/endpoint.ts'
import { choiceOf, textOf, textsOf } from '../../server/inputs.ts'
import { owners } from '../../venue/rights.ts'
import { proposePromotions } from './proposals.ts'

const usual: AdvisorAnswers = {
  goal: 'dead_hours',
  channel: 'all',
  intensity: 'normal',
  horizon: 'month',
  itemIds: [],
}

/** What the words in a wish mean, the surest first. */
const meanings: [RegExp, Partial<AdvisorAnswers>, string][] = [
  [/agregator|portal/, { goal: 'win_from_aggregator' }, 'przejąć gości z innych serwisów'],
  [/termin|zapas|wyrzuc/, { goal: 'clear_stock' }, 'zużyć zapas przed terminem'],
  [/rachun|wiecej wydaw/, { goal: 'bigger_check' }, 'podnieść średni rachunek'],
  [/pust|martw|poniedzial|wtor|srod|czwart/, { goal: 'dead_hours' }, 'wypełnić puste godziny'],
]
/**
 * Kept apart from the goals, because a wish may name a place as well as a goal.
 */
const places: [RegExp, Partial<AdvisorAnswers>, string][] = [
  [/dowoz|dostaw/, { channel: 'delivery' }, 'w dostawie'],
  [/na wynos/, { channel: 'takeout' }, 'na wynos'],
  [/na miejscu|stolik/, { channel: 'dine_in' }, 'na miejscu'],
]

/**
 * The stems are written without Polish letters, so the text has to be folded before they are
 * tried.
 */
function readWish(text: string): AdvisorReading {
  const words = foldPolishText(text)
  // Each list gives its first match at most. "Więcej dowozów zamiast agregatora" yields the goal
  // win_from_aggregator and the channel delivery.
  const found = [meanings, places].flatMap((list) => {
    const meaning = list.find(([sign]) => sign.test(words))
    return meaning ? [meaning] : []
  })
  // What was not recognised stays absent here instead of undefined; otherwise it would overwrite
  // the usual answers when both are merged.
  const answers = Object.assign({}, ...found.map(([, answer]) => answer)) as Partial<AdvisorAnswers>
  const said = found.map(([, , words]) => words).join(' ')
  return {
    ...answers,
    summary: said ? `Cel: ${said}.` : 'Nie rozpoznałem celu, więc biorę puste godziny.',
  }
}

export const advisorEndpoints: Endpoint[] = [
  owners('GET', '/promotions/advisor/ai', () => ({ available: true })),

  owners<AdvisorAnswers>('POST', '/promotions/advisor', ({ venue, body }) =>
    proposePromotions(venue, {
      goal: choiceOf(body.goal, [
        'dead_hours',
        'win_from_aggregator',
        'bigger_check',
        'push_dish',
        'clear_stock',
      ]),
      channel: choiceOf(body.channel, ['all', 'dine_in', 'takeout', 'delivery']),
      intensity: choiceOf(body.intensity, ['gentle', 'normal', 'aggressive']),
      horizon: choiceOf(body.horizon, ['week', 'month', 'open']),
      itemIds: textsOf(body.itemIds),
    }),
  ),

  owners<{ text: unknown }>(
    'POST',
    '/promotions/advisor/ai',
    ({ venue, body }): AdvisorReadingReply => {
      const interpretation = readWish(textOf(body.text))
      // The order matters: what was read replaces the usual answers, and a wish without any known
      // word is answered for dead_hours.
      return { interpretation, ...proposePromotions(venue, { ...usual, ...interpretation }) }
    },
  ),
]
