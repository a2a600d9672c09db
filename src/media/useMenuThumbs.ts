import { computed, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { afterFirstScreen } from '@/core/boot/firstScreen'
import { readStoredFlag, writeStoredFlag } from '@/core/deviceStorage'
import { onLive } from '@/core/live/onLive'
import { useAuthStore } from '@/core/session/auth'
import { squareThumbnail } from './squareThumbnail'

/** Pictures by menu item; an empty text for a photo of which nobody has made a thumbnail yet. */
type Thumbs = Readonly<Record<string, string>>

/** The pictures weigh much and change rarely: a busy menu editor must not keep tablets loading. */
const reloadEvery = 10 * 60_000

const cache = shallowRef<{ venueId: string; thumbs: Thumbs }>()
let load: { venueId: string; done: Promise<void> } | undefined
let loadedAt = 0
let reloadTimer: ReturnType<typeof setTimeout> | undefined
/** A photo that could not be read or stored once is left alone. */
const tried = new Set<string>()
/** The photos whose thumbnails are still to be made, on this device. */
const making = shallowRef<ReadonlySet<string>>(new Set())

/** Small pictures of the venue's dishes, one copy for all lists on this device. */
export function useMenuThumbs() {
  const auth = useAuthStore()
  const thumbs = computed(() => thumbsOf(auth.activeVenueId))

  /** Settles when the pictures are there, or can't be had for now. */
  async function ensure() {
    if (!auth.activeVenueId) return
    if (load?.venueId !== auth.activeVenueId) startLoad(auth.activeVenueId)
    await load?.done
  }

  return {
    thumbs,
    /** Whether any dish has a photo. */
    hasAny: computed(() =>
      cache.value && cache.value.venueId === auth.activeVenueId
        ? hasPictures(thumbs.value)
        : readStoredFlag(keyOf(auth.activeVenueId), false),
    ),
    isMaking: (itemId: string) => making.value.has(itemId),
    ensure,
  }
}

/** Shows a photo that has just been taken, or none, without asking for all the others again. */
export function showNewThumb(itemId: string, picture: string | null) {
  const { activeVenueId } = useAuthStore()
  if (!activeVenueId) return
  const { [itemId]: _, ...others } = thumbsOf(activeVenueId)
  const thumbs = picture === null ? others : { ...others, [itemId]: picture }
  cache.value = { venueId: activeVenueId, thumbs }
}

onLive('menu.changed', () => {
  if (!load) return
  reloadTimer ??= setTimeout(reload, loadedAt + reloadEvery - Date.now())
})

function reload() {
  reloadTimer = undefined
  const { activeVenueId } = useAuthStore()
  if (activeVenueId) startLoad(activeVenueId)
}

function startLoad(venueId: string) {
  // They weigh more than all that a list needs to be worked with.
  load = { venueId, done: afterFirstScreen(() => loadThumbs(venueId)) }
}

async function loadThumbs(venueId: string) {
  try {
    const thumbs = await apiCall<Thumbs>('/menu/photos/thumbs', { silentBackground: true })
    if (!isActive(venueId)) return
    cache.value = { venueId, thumbs }
    writeStoredFlag(keyOf(venueId), hasPictures(thumbs))
    loadedAt = Date.now()
    void makeMissing(venueId)
  } catch {
    // The lists do without pictures; the next screen asks again.
    if (load?.venueId === venueId) load = undefined
  }
}

/** Makes what is missing from the full photos, one after the other, for every device. */
async function makeMissing(venueId: string) {
  const missing = Object.entries(thumbsOf(venueId)).filter(
    ([id, thumb]) => !thumb && !tried.has(id),
  )
  const left = new Set(missing.map(([id]) => id))
  for (const id of left) {
    making.value = new Set(left)
    tried.add(id)
    const made = await makeThumb(id).catch(() => null)
    left.delete(id)
    making.value = new Set(left)
    if (!isActive(venueId)) return
    if (made) cache.value = { venueId, thumbs: { ...thumbsOf(venueId), [id]: made } }
  }
}

async function makeThumb(itemId: string): Promise<string | null> {
  const path = `/menu/items/${itemId}`
  const { dataUrl } = await apiCall<{ dataUrl?: string }>(`${path}/photo`, {
    silentBackground: true,
  })
  if (!dataUrl) return null
  const thumbUrl = await squareThumbnail(dataUrl)
  await apiCall(`${path}/thumb`, { method: 'PUT', body: { thumbUrl }, silentBackground: true })
  return thumbUrl
}

const hasPictures = (thumbs: Thumbs) => Object.keys(thumbs).length > 0

/**
 * The pictures come after the lists. Where this device has seen any, their places are kept free from the
 * beginning: else each row would grow as they come, and the next one slide under the finger.
 */
const keyOf = (venueId: string | null) => `menuPhotos:${venueId}`

function thumbsOf(venueId: string | null): Thumbs {
  return cache.value?.venueId === venueId ? cache.value.thumbs : {}
}

function isActive(venueId: string): boolean {
  return useAuthStore().activeVenueId === venueId
}
