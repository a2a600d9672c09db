import { computed } from 'vue'
import { apiCall } from '@/core/api/client'
import { lastKnown } from '@/core/session/lastKnown'
import type { NewSupportRequest, SupportRequest } from './records'

interface SupportRequestState {
  request: SupportRequest | null
  /** Whether the venue may ask for help at once. */
  urgentAllowed: boolean
}

const { state, load, change } = lastKnown(() =>
  apiCall<SupportRequestState>('/venue/support/request', { silentHours: true }),
)

export const loadSupportRequest = load

/** The venue's open request for a consultation. */
export const supportRequest = computed(() => state.value?.request ?? null)
export const supportUrgentAllowed = computed(() => state.value?.urgentAllowed ?? false)

export function sendSupportRequest(body: NewSupportRequest) {
  return post('/venue/support/request', body)
}

/** The proposed time doesn't suit the venue. */
export function declineSupportTime() {
  return post('/venue/support/request/decline')
}

export function cancelSupportRequest() {
  return change(async () => {
    await apiCall('/venue/support/request/cancel', { method: 'POST' })
    return stateWith(null)
  })
}

function post(path: string, body?: NewSupportRequest) {
  return change(async () =>
    stateWith(await apiCall<SupportRequest>(path, { method: 'POST', body })),
  )
}

function stateWith(request: SupportRequest | null): SupportRequestState {
  return { request, urgentAllowed: supportUrgentAllowed.value }
}
