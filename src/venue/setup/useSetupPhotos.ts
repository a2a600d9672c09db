import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { VenuePhoto } from '../records'
import { setupDraft } from './setupDraft'

/** Enough to begin with; the venue's own page takes more. */
const mostPhotos = 5

export type SetupPhotos = ReturnType<typeof useSetupPhotos>

/** The venue's first photos. They are cropped at once and stored with everything else. */
export function useSetupPhotos() {
  const draft = setupDraft<string[]>('photos')
  const stored = shallowRef<readonly VenuePhoto[]>([])
  const pending = shallowRef<readonly string[]>(draft.read() ?? [])
  watch(pending, (photos) => draft.write(photos.length ? [...photos] : null))
  const room = computed(() => Math.max(0, mostPhotos - stored.value.length - pending.value.length))
  const files = shallowRef<readonly File[]>([])
  const cropping = ref(false)
  const { write } = createRepeatableWrite()

  async function load() {
    stored.value = await apiCall<VenuePhoto[]>('/venue/photos')
  }

  function choose(chosen: readonly File[]) {
    files.value = chosen.slice(0, room.value)
    cropping.value = files.value.length > 0
  }

  function add(dataUrl: string) {
    if (room.value) pending.value = [...pending.value, dataUrl]
  }

  function remove(dataUrl: string) {
    pending.value = pending.value.filter((photo) => photo !== dataUrl)
  }

  /** One after the other, in the order in which guests will see them. */
  async function send() {
    for (const dataUrl of pending.value) {
      const photo = await write<VenuePhoto>('/venue/photos', { body: { dataUrl } })
      // After a lost answer it may have been read already.
      stored.value = [...stored.value.filter(({ id }) => id !== photo.id), photo]
      remove(dataUrl)
    }
  }

  return reactive({ stored, pending, room, files, cropping, load, choose, add, remove, send })
}
