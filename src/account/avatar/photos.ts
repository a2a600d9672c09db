import { shallowReactive } from 'vue'
import { apiCall } from '@/core/api/client'

/** Data addresses of the photos by person, "" for people without one. Shared by every avatar. */
const photos = new Map<string, Promise<string>>()

/** How often a person's photo was changed here, for all their avatars that are in sight. */
const changes = shallowReactive(new Map<string, number>())

const keyOf = (subjectType: string, subjectId: string) => `${subjectType}:${subjectId}`

export function photoOf(subjectType: string, subjectId: string): Promise<string> {
  const person = keyOf(subjectType, subjectId)
  const known = photos.get(person)
  if (known) return known
  const asked = readPhoto(subjectType, subjectId)
  photos.set(person, asked)
  // The next avatar of this person asks again.
  asked.catch(() => photos.get(person) === asked && photos.delete(person))
  return asked
}

async function readPhoto(subjectType: string, subjectId: string): Promise<string> {
  const path = `/avatars/${subjectType}/${subjectId}`
  const { dataUrl } = await apiCall<{ dataUrl?: string | null }>(path, { silentBackground: true })
  return dataUrl ?? ''
}

export function forgetPhoto(subjectType: string, subjectId: string) {
  const person = keyOf(subjectType, subjectId)
  photos.delete(person)
  changes.set(person, photoChanges(subjectType, subjectId) + 1)
}

export function photoChanges(subjectType: string, subjectId: string): number {
  return changes.get(keyOf(subjectType, subjectId)) ?? 0
}
