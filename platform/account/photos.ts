/*
 * Keeps photos as data URLs in memory, one for each pair of subject type and id. Anyone signed in
 * can read them, but writing and deleting use the caller's own id.
 */
import { account, Refusal, type Endpoint } from '../server/endpoint.ts'
import { stateOf, type World } from '../server/world.ts'

const photosOf = stateOf((_world: World) => new Map<string, string>())
/**
 * Counts characters of the whole data URL, not bytes of the picture.
 */
const largestPhoto = 1_000_000

export function hasStaffPhoto(world: World, userId: string): boolean {
  return photosOf(world).has(`staff:${userId}`)
}

export const avatarEndpoints: Endpoint[] = [
  account('GET', '/avatars/:subjectType/:subjectId', ({ world, params }) => ({
    dataUrl: photosOf(world).get(`${params.subjectType}:${params.subjectId}`) ?? null,
  })),

  account<{ dataUrl?: unknown }>('POST', '/avatars/me/:subjectType', (call) => {
    const { dataUrl } = call.body
    // A text starting with data:image/png;base64, passes, one starting with data:text/plain,
    // doesn't.
    const isPhoto = typeof dataUrl === 'string' && /^data:image\/[\w+.-]+[;,]/.test(dataUrl)
    if (!isPhoto || dataUrl.length > largestPhoto) throw new Refusal(400, 'BAD_REQUEST')
    photosOf(call.world).set(`${call.params.subjectType}:${call.user.id}`, dataUrl)
  }),

  account('DELETE', '/avatars/me/:subjectType', ({ world, user, params }) => {
    // Deleting a photo that isn't there changes nothing.
    photosOf(world).delete(`${params.subjectType}:${user.id}`)
  }),
]
