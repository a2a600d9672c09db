import { computed } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { lastKnown } from '@/core/session/lastKnown'
import { onSessionReset } from '@/core/session/sessionReset'
import type { NewSupportRequest, SupportRequest } from './records'

interface SupportRequestState {
  request: SupportRequest | null
  /** Whether the venue may ask for help at once. */
  urgentAllowed: boolean
}

const { state, load, change } = lastKnown(() =>
  apiCall<SupportRequestState>('/venue/support/request', { silentBackground: true }),
)

export const loadSupportRequest = load

/** A venue has one request at a time: asked for again, its own would stand in its way. */
const { write, forget } = createRepeatableWrite()
onSessionReset(forget)

/** The venue's open request for a consultation. */
export const supportRequest = computed(() => state.value?.request ?? null)
export const supportUrgentAllowed = computed(() => state.value?.urgentAllowed ?? false)

export function sendSupportRequest(body: NewSupportRequest) {
  return settle(post('/venue/support/request', body), () => supportRequest.value?.mine === true)
}

/** The proposed time doesn't suit the venue. */
export function declineSupportTime() {
  const isDeclined = () => supportRequest.value?.status === 'waiting'
  return settle(post('/venue/support/request/decline'), isDeclined)
}

export function cancelSupportRequest() {
  const cancelled = change(async () => {
    await write('/venue/support/request/cancel')
    return stateWith(null)
  })
  return settle(cancelled, () => !supportRequest.value)
}

function post(path: string, body?: NewSupportRequest) {
  return change(async () => stateWith(await write<SupportRequest>(path, { body })))
}

/** Without an answer, the request itself tells whether it was heard. */
function settle(change: Promise<void>, isMade: () => boolean) {
  return changeOrLook(change, load, isMade)
}

function stateWith(request: SupportRequest | null): SupportRequestState {
  return { request, urgentAllowed: supportUrgentAllowed.value }
}
