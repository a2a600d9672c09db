/*
 * Keeps each venue's support sessions and its one consultation request. Management makes the
 * request, which waits until a time is offered; declining the time sends it back to waiting, and
 * cancelling removes it. Changes to the request publish 'support.request', and the replies show it
 * as the caller should see it.
 */
import type {
  NewSupportRequest,
  SupportRequest,
  SupportSession,
} from '../../src/help/support/records.ts'
import { Refusal, staff, staffWho, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { stateOf, type User, type Venue } from '../server/world.ts'
import { management } from '../venue/rights.ts'
import { workingDayOf } from '../venue/workingDay.ts'

interface ConsultationRequest extends NewSupportRequest {
  requester: User
  scheduledAt: string | null
  declinedSlot: string | null
}

interface SupportLine {
  sessions: SupportSession[]
  request: ConsultationRequest | null
}

export const supportLineOf = stateOf((_venue: Venue): SupportLine => ({
  sessions: [],
  request: null,
}))

/**
 * The status is not stored but read off scheduledAt, so the two can't disagree. The request holds
 * the user object itself, and "mine" compares it by identity.
 */
function requestFor({ venue, user }: StaffCall): SupportRequest | null {
  const { request } = supportLineOf(venue)
  if (!request) return null
  const { requester, urgent, scheduledAt, declinedSlot } = request
  return {
    status: scheduledAt ? 'scheduled' : 'waiting',
    mine: requester === user,
    urgent,
    requesterName: requester.firstName,
    scheduledAt,
    declinedSlot,
  }
}

const whoEndsSupport = staffWho(({ role }) => role === 'owner', 'SUPPORT_OWNER_ONLY')

export const supportLineEndpoints: Endpoint[] = [
  staff('GET', '/venue/support', ({ venue }) => ({ sessions: supportLineOf(venue).sessions })),

  /** A real platform would show the screen to the consultant. */
  staff<{ path: string; device: string; active: boolean }>(
    'POST',
    '/venue/support/screen',
    () => {},
  ),

  whoEndsSupport('POST', '/venue/support/end', ({ venue, publish }) => {
    const line = supportLineOf(venue)
    // The events need the ids, so they go out before the list is replaced, one for each session.
    for (const { id } of line.sessions) publish('support.ended', { id })
    line.sessions = []
  }),

  staff('GET', '/venue/support/request', (call) => ({
    request: requestFor(call),
    urgentAllowed: workingDayOf(call.venue).open,
  })),

  management<NewSupportRequest>('POST', '/venue/support/request', (call) => {
    const line = supportLineOf(call.venue)
    const { topic, slot, urgent = false } = call.body
    // One request at a time: even a scheduled one has to be cancelled before the next.
    if (line.request) throw new Refusal(409, 'SUPPORT_REQUEST_EXISTS')
    // The same condition as urgentAllowed in the GET reply above, checked again because the day
    // may have closed since.
    if (urgent && !workingDayOf(call.venue).open) {
      throw new Refusal(409, 'SUPPORT_URGENT_OPEN_ONLY')
    }
    const requester = call.user
    line.request = { requester, topic, slot, urgent, scheduledAt: null, declinedSlot: null }
    call.publish('support.request')
    return requestFor(call)
  }),

  management('POST', '/venue/support/request/decline', (call) => {
    const { request } = supportLineOf(call.venue)
    // Without an offered time there is nothing to decline, and the answer is the same as without a
    // request.
    if (!request?.scheduledAt) throw new Refusal(404, 'SUPPORT_REQUEST_GONE')
    // Copied before it is cleared: an offer for 10:00 becomes declinedSlot 10:00, scheduledAt null
    // and status 'waiting'.
    request.declinedSlot = request.scheduledAt
    request.scheduledAt = null
    call.publish('support.request')
    return requestFor(call)
  }),

  management('POST', '/venue/support/request/cancel', (call) => {
    const line = supportLineOf(call.venue)
    if (!line.request) throw new Refusal(404, 'SUPPORT_REQUEST_GONE')
    line.request = null
    call.publish('support.request')
  }),
]
