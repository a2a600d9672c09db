import { withdrawQuestions } from '../messages/unread.ts'
import { tellManagers } from '../schedule/telling.ts'
import type { StaffCall } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { colleagues } from './crew.ts'
import { isNoShow, minutesOverdue } from './expected.ts'

/** Everybody comes a few minutes late. */
const usualMinutes = 5

/** About whom managers were asked already, and what. */
const askedOf = stateOf((_venue: Venue) => new Set<string>())

const isAboutLate = (kind: string) => kind === 'late' || kind === 'noshow'

/**
 * Asks who runs the venue about colleagues whose shift has begun without them, and stops asking
 * about those who have come. Nothing here keeps time, so that it is looked up whenever managers read
 * their messages.
 */
export function askAboutLate(call: StaffCall) {
  const { world, venue } = call
  for (const { user } of colleagues(world, venue)) {
    const { id, firstName, phone } = user
    const late = minutesOverdue(venue, id)
    const kind = isNoShow(venue, id) ? 'noshow' : 'late'
    withdrawQuestions(
      call,
      (action) =>
        isAboutLate(action.kind) && action.id === id && (late === null || action.kind !== kind),
    )
    const question = `${businessDay(venue)} ${id} ${kind}`
    if (late === null || late <= usualMinutes || askedOf(venue).has(question)) continue
    askedOf(venue).add(question)
    const text =
      kind === 'late'
        ? `${firstName}: zmiana już trwa, a nikt nie zaznaczył przyjścia.`
        : `${firstName}: pół godziny po początku zmiany nadal brak w pracy.`
    tellManagers({ ...call, user }, { text, action: { kind, id, sub: phone } }, id)
  }
}
