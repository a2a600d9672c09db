import { writeStored } from '../deviceStorage'

/** A practice copy of the venue on a server of its own. While it exists, every request goes there. */
interface TrainingSession {
  base: string
  token: string
  venueId: string
  venueName: string
  /** An owner practising by choice, who may leave again at any time. */
  voluntary: boolean
}

const storageKey = 'morenta_train'
let session: TrainingSession | null | undefined

export function trainingSession(): TrainingSession | null {
  if (session === undefined) session = read()
  return session
}

export function setTrainingSession(next: TrainingSession | null) {
  session = next
  writeStored(storageKey, next && JSON.stringify(next))
}

export function updateTrainingToken(token: string) {
  const current = trainingSession()
  if (current && current.token !== token) setTrainingSession({ ...current, token })
}

/**
 * All tabs of a browser practise, or none does. Takes over the fresh token that another one was given;
 * false once another one has begun or ended the training.
 */
export function keepsTraining(): boolean {
  const stored = read()
  if (stored?.base !== trainingSession()?.base) return false
  session = stored
  return true
}

function read(): TrainingSession | null {
  try {
    const stored = JSON.parse(localStorage.getItem(storageKey) ?? 'null') as TrainingSession | null
    const { base, token } = stored ?? {}
    const isWhole = typeof base === 'string' && typeof token === 'string' && base && token
    return isWhole ? stored : null
  } catch {
    return null
  }
}
