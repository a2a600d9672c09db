/*
 * Lets managers ask where a colleague's devices are. The first endpoint opens a request in the
 * venue's memory and sends an event to that colleague's streams; the devices post their replies
 * under the request's id, and the manager's page reads the progress until it is no longer open.
 * The three share the map of requests, and the id ties them together.
 */
import type {
  DeviceLocateReply,
  StaffLocateProgress,
  StaffLocateRequest,
} from '../../src/roster/locate/records.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import { newId, stateOf, type Venue } from '../server/world.ts'
import { isPosition, metresBetween, type Position } from '../venue/position.ts'
import { management } from '../venue/rights.ts'

/** What a device sends. */
interface LocateAnswer extends Partial<Position>, Pick<DeviceLocateReply, 'native' | 'error'> {
  accuracy?: number
}

interface LocateRequest {
  /** When nobody waits for an answer any more. */
  until: number
  /** So many devices were asked. */
  asked: number
  replies: DeviceLocateReply[]
}

/** A phone may take 16 seconds to find out where it is. */
const patienceSeconds = 17

const requestsOf = stateOf((_venue: Venue) => new Map<string, LocateRequest>())

/**
 * A missing id becomes "", which ends in the same 404 as an unknown one.
 */
function findRequest(venue: Venue, requestId = ''): LocateRequest {
  const request = requestsOf(venue).get(requestId)
  if (!request) throw new Refusal(404, 'NOT_FOUND')
  return request
}

/** "SM-X200" of a tablet's "… Android 13; SM-X200 Build/TP1A …". */
function modelOf(headers: Headers): string | undefined {
  // The model ends before " Build", or at the next ";" or ")" when there is no build. Other
  // systems give undefined.
  return /Android [^;]+; ([^;)]+?)(?: Build|[;)])/.exec(headers.get('User-Agent') ?? '')?.[1]
}

function distanceFrom({ position }: Venue, device: Partial<Position>): number | undefined {
  // Undefined when either the venue or the device has no position, as when a device replies with
  // an error.
  return position && isPosition(device) ? metresBetween(position, device) : undefined
}

export const locateEndpoints: Endpoint[] = [
  management('POST', '/venue/staff/:userId/locate', (call): StaffLocateRequest => {
    const { world, venue, user, params, headers, publish } = call
    const { userId = '' } = params
    const requestId = newId()
    const until = Date.now() + patienceSeconds * 1000
    // The device in hand doesn't answer itself.
    const asked = world.events.streamsOf(userId) - (userId === user.id ? 1 : 0)
    // Stored before the event goes out, so that even the quickest reply finds its request.
    requestsOf(venue).set(requestId, { until, asked, replies: [] })
    publish('staff.locate', { requestId, from: headers.get('X-Device-Key') }, userId)
    return { requestId, venue: venue.position, waitSec: patienceSeconds }
  }),

  management('GET', '/venue/staff/locate/:requestId', ({ venue, params }): StaffLocateProgress => {
    const { until, asked, replies } = findRequest(venue, params.requestId)
    // With two devices asked and one reply in, this stays open for up to 17 seconds. With none
    // asked, 0 < 0 is false and it is closed from the start. The deadline ends the waiting only: a
    // later reply is still added to the list.
    return { open: Date.now() < until && replies.length < asked, replies }
  }),

  staff<LocateAnswer>('POST', '/venue/staff/locate/:requestId/reply', (call) => {
    const { venue, params, headers, body } = call
    // Taken out of the answer to be stored as accuracyM.
    const { accuracy: accuracyM, ...answer } = body
    findRequest(venue, params.requestId).replies.push({
      ...answer,
      accuracyM,
      distanceM: distanceFrom(venue, answer),
      platform: headers.get('X-Platform') ?? undefined,
      ...(answer.native && { model: modelOf(headers) }),
    })
  }),
]
