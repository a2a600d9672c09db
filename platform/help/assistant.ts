/*
 * Answers the staff's questions by fixed rules: /ask returns a set text, /help searches the help
 * and /polish tidies the wording. Ratings and feedback are checked and get an empty reply. No
 * handler here changes the venue.
 */
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { textOf } from '../server/inputs.ts'
import { newId } from '../server/world.ts'
import { searchHelp } from './help.ts'

interface Question {
  text: string
  lang: string
}

/** There is no language model here, and the answer says so. */
const samples = {
  pl: `**To przykładowa odpowiedź.** Na lokalnej platformie nie działa żaden model.
- Najpierw sprawdź kartę.
- Potem zapytaj kuchnię.`,
  en: `**This is a sample answer.** No model runs on the local platform.
- Look at the menu first.
- Then ask the kitchen.`,
}

/**
 * Folds each run of spaces and line breaks into one space and raises the first letter: "  more
 * napkins " becomes "More napkins".
 */
function polished(text: string): string {
  const plain = text.trim().replaceAll(/\s+/g, ' ')
  return plain.charAt(0).toUpperCase() + plain.slice(1)
}

export const assistantEndpoints: Endpoint[] = [
  staff('GET', '/assistant', () => ({ available: true })),

  staff<Question>('POST', '/assistant/ask', ({ body }) => {
    // The one question that tries out the end of the day's questions.
    if (textOf(body.text) === 'LIMIT') throw new Refusal(429, 'ASK_LIMIT_REACHED')
    return { id: newId(), answer: body.lang === 'pl' ? samples.pl : samples.en }
  }),

  staff<Question>('POST', '/assistant/help', ({ role, body }) => {
    // The role goes along because the search leaves out topics that are not meant for it.
    const answer = searchHelp(textOf(body.text), body.lang, role)
    return { id: newId(), found: answer.places.length > 0, ...answer }
  }),

  staff<{ id: string; rating: number }>('POST', '/assistant/rate', ({ body }) => {
    if (![1, 0, -1].includes(body.rating)) throw new Refusal(400, 'BAD_REQUEST')
  }),

  staff<Question>('POST', '/assistant/polish', ({ body }) => {
    const text = polished(textOf(body.text))
    // Compared with the text as it was sent, so a dropped space at the end counts as a change too.
    return { text, changed: text !== body.text }
  }),

  staff<{ text: string }>('POST', '/feedback', ({ body }) => {
    const text = textOf(body.text, 'FEEDBACK_TOO_SHORT')
    if (text.length < 3) throw new Refusal(400, 'FEEDBACK_TOO_SHORT')
  }),
]
