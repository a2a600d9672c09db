import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { checkRunsVenue } from '../venue/access.ts'
import { isPosition, metresBetween, type Position } from '../venue/position.ts'

/** Where one of the person's devices is, or why it can't tell. */
interface LocateReply extends Partial<Position> {
  native: boolean
  accuracy?: number
  error?: string
}

const patienceSeconds = 10

const repliesOf = stateOf((_venue: Venue) => new Map<string, LocateReply[]>())

function repliesTo(venue: Venue, requestId = ''): LocateReply[] {
  const replies = repliesOf(venue).get(requestId)
  if (!replies) throw new Refusal(404, 'NOT_FOUND')
  return replies
}

function distanceFrom({ position }: Venue, device: Partial<Position>): number | undefined {
  return position && isPosition(device) ? metresBetween(position, device) : undefined
}

export const locateEndpoints: Endpoint[] = [
  staff('POST', '/venue/staff/:userId/locate', (call) => {
    checkRunsVenue(call)
    const { venue, params, headers, publish } = call
    const requestId = newId()
    repliesOf(venue).set(requestId, [])
    publish('staff.locate', { requestId, from: headers.get('X-Device-Key') }, params.userId)
    return { requestId, venue: venue.position, waitSec: patienceSeconds }
  }),

  staff('GET', '/venue/staff/locate/:requestId', (call) => {
    checkRunsVenue(call)
    const replies = repliesTo(call.venue, call.params.requestId)
    return {
      open: true,
      replies: replies.map(({ accuracy, ...reply }) => ({
        ...reply,
        accuracyM: accuracy,
        distanceM: distanceFrom(call.venue, reply),
      })),
    }
  }),

  staff<LocateReply>('POST', '/venue/staff/locate/:requestId/reply', ({ venue, params, body }) => {
    repliesTo(venue, params.requestId).push(body)
  }),
]
