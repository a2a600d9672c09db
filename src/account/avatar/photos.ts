import { apiCall } from '@/core/api/client'

/** Data addresses of the photos by person, "" for people without one. Shared by every avatar. */
const photos = new Map<string, string>()

export async function photoOf(subjectType: string, subjectId: string): Promise<string> {
  const person = `${subjectType}:${subjectId}`
  const known = photos.get(person)
  if (known !== undefined) return known
  const { dataUrl } = await apiCall<{ dataUrl?: string | null }>(
    `/avatars/${subjectType}/${subjectId}`,
    {
      silentBackground: true,
    },
  )
  photos.set(person, dataUrl ?? '')
  return dataUrl ?? ''
}

export function forgetPhoto(subjectType: string, subjectId: string) {
  photos.delete(`${subjectType}:${subjectId}`)
}
