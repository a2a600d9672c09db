import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { isPosition, metresBetween, type Position } from '../venue/position.ts'
import { management } from '../venue/rights.ts'

/** Where one of the person's devices is, or why it can't tell. */
interface LocateReply extends Partial<Position> {
  native: boolean
  accuracy?: number
  error?: string
  /** What kind of device it is. */
  platform?: string
}

interface LocateRequest {
  /** When nobody waits for an answer any more. */
  until: number
  replies: LocateReply[]
}

/** A phone may take 16 seconds to find out where it is. */
const patienceSeconds = 17

const requestsOf = stateOf((_venue: Venue) => new Map<string, LocateRequest>())

function findRequest(venue: Venue, requestId = ''): LocateRequest {
  const request = requestsOf(venue).get(requestId)
  if (!request) throw new Refusal(404, 'NOT_FOUND')
  return request
}

function distanceFrom({ position }: Venue, device: Partial<Position>): number | undefined {
  return position && isPosition(device) ? metresBetween(position, device) : undefined
}

export const locateEndpoints: Endpoint[] = [
  management('POST', '/venue/staff/:userId/locate', (call) => {
    const { venue, params, headers, publish } = call
    const requestId = newId()
    const until = Date.now() + patienceSeconds * 1000
    requestsOf(venue).set(requestId, { until, replies: [] })
    publish('staff.locate', { requestId, from: headers.get('X-Device-Key') }, params.userId)
    return { requestId, venue: venue.position, waitSec: patienceSeconds }
  }),

  management('GET', '/venue/staff/locate/:requestId', ({ venue, params }) => {
    const { until, replies } = findRequest(venue, params.requestId)
    return {
      open: Date.now() < until,
      replies: replies.map(({ accuracy, ...reply }) => ({
        ...reply,
        accuracyM: accuracy,
        distanceM: distanceFrom(venue, reply),
      })),
    }
  }),

  staff<LocateReply>('POST', '/venue/staff/locate/:requestId/reply', (call) => {
    const { venue, params, headers, body } = call
    const platform = headers.get('X-Platform') ?? undefined
    findRequest(venue, params.requestId).replies.push({ ...body, platform })
  }),
]
