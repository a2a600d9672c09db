import { apiCallProd, setSessionRenewal } from '../api/client'
import { ApiError } from '../api/errors'
import { sendHttp } from '../api/http'
import { isNewerToken } from '../api/tokens'
import type { SignInReply, TrainingVenue } from './records'
import { setTrainingSession, trainingSession } from './trainingSession'

interface TrainTicket {
  ticket: string
  apiBase: string
}

/** Opens the practice copy of a venue; from then on every request goes to its server. */
export async function enterTraining(venue: TrainingVenue): Promise<SignInReply> {
  const { venueId, venueName, voluntary } = venue
  const { base, reply } = await openCopy(venueId)
  setTrainingSession({ base, token: reply.token, venueId, venueName, voluntary })
  return reply
}

let renewing: Promise<void> | undefined

// Only a new ticket brings a fresh token. One serves all the requests that were refused together.
setSessionRenewal(async (expired) => {
  if (trainingSession()?.token === expired) {
    renewing ??= renewTraining(expired).finally(() => (renewing = undefined))
    await renewing.catch(() => undefined)
  }
  return isNewerToken(trainingSession()?.token, expired)
})

async function renewTraining(expired: string) {
  const before = trainingSession()
  if (!before) return
  const { base, reply } = await openCopy(before.venueId)
  // Whoever has left meanwhile stays in the real venue.
  if (trainingSession()?.token === expired) {
    setTrainingSession({ ...before, base, token: reply.token })
  }
}

async function openCopy(venueId: string) {
  const { ticket, apiBase } = await apiCallProd<TrainTicket>('/train/ticket', {
    method: 'POST',
    body: { venueId },
  })
  return { base: apiBase, reply: await useTicket(apiBase, ticket) }
}

export function leaveTraining() {
  setTrainingSession(null)
}

/** The training server knows neither this device nor its cookies, so the call goes out bare. */
async function useTicket(
  apiBase: string,
  ticket: string,
): Promise<SignInReply & { token: string }> {
  const { error, data, statusCode } = await sendHttp<SignInReply>(`${apiBase}/api/v1/train/enter`, {
    method: 'POST',
    body: { ticket },
    headers: { 'X-Client': 'bearer' },
    credentials: 'omit',
  })
  if (error || !data?.token) throw new ApiError(statusCode, error ?? 'TRAIN_TICKET_INVALID')
  return { ...data, token: data.token }
}
