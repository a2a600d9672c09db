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

function read(): TrainingSession | null {
  try {
    const stored = JSON.parse(localStorage.getItem(storageKey) ?? 'null') as TrainingSession | null
    return stored?.base && stored.token ? stored : null
  } catch {
    return null
  }
}
