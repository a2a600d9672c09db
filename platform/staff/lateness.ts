import { withdrawQuestions } from '../messages/unread.ts'
import { usualLate } from '../schedule/hours.ts'
import { messageText } from '../schedule/messageTexts.ts'
import { tellManagers } from '../schedule/telling.ts'
import type { StaffCall } from '../server/endpoint.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { colleagues } from './crew.ts'
import { isNoShow, minutesOverdue } from './expected.ts'

/** What managers were asked about each colleague, by user id. */
const askedOf = stateOf((_venue: Venue) => new Map<string, 'late' | 'noshow'>())

/**
 * Asks who runs the venue about colleagues whose shift has begun without them, and stops asking
 * about those who have come. Nothing here keeps time, so that it is looked up whenever managers read
 * their messages.
 */
export function askAboutLate(call: StaffCall) {
  const { world, venue } = call
  const asked = askedOf(venue)
  for (const { user } of colleagues(world, venue)) {
    const { id, firstName, phone } = user
    const isLate = (minutesOverdue(venue, id) ?? 0) > usualLate
    const kind = isNoShow(venue, id) ? 'noshow' : 'late'
    const before = asked.get(id)
    if (isLate && before === kind) continue
    if (before) withdrawQuestions(call, (action) => action.kind === before && action.id === id)
    asked.delete(id)
    if (!isLate) continue
    asked.set(id, kind)
    const text = messageText(kind, { name: firstName })
    tellManagers({ ...call, user }, { text, action: { kind, id, sub: phone } }, id)
  }
}
