import { apiCallProd } from '../api/client'
import { ApiError } from '../api/errors'
import { sendHttp } from '../api/http'
import type { SignInReply, TrainingVenue } from './records'
import { setTrainingSession } from './trainingSession'

interface TrainTicket {
  ticket: string
  apiBase: string
}

/** Opens the practice copy of a venue; from then on every request goes to its server. */
export async function enterTraining(venue: TrainingVenue): Promise<SignInReply> {
  const { venueId, venueName, voluntary } = venue
  const { ticket, apiBase } = await apiCallProd<TrainTicket>('/train/ticket', {
    method: 'POST',
    body: { venueId },
  })
  const reply = await useTicket(apiBase, ticket)
  setTrainingSession({ base: apiBase, token: reply.token, venueId, venueName, voluntary })
  return reply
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
