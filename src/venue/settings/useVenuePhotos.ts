import { ref, shallowRef, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import type { VenuePhoto } from '../records'

export const mostPhotos = 8

export type VenuePhotos = ReturnType<typeof useVenuePhotos>

/** The photos in which guests see the venue. Failures go into the page's own error. */
export function useVenuePhotos(error: Ref<string>) {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  const venuePhotos = shallowRef<VenuePhoto[]>([])
  const photoBusy = ref(false)
  /** Chosen, but not cropped yet. */
  const cropFiles = shallowRef<File[]>([])
  const cropOpen = ref(false)

  async function load() {
    venuePhotos.value = await apiCall<VenuePhoto[]>('/venue/photos')
  }

  function onPhotoFiles(files: readonly File[]) {
    if (!files.length) return
    const room = mostPhotos - venuePhotos.value.length
    if (files.length > room) error.value = labels.PARAMS_PHOTOS_MAX
    cropFiles.value = files.slice(0, Math.max(0, room))
    cropOpen.value = cropFiles.value.length > 0
  }

  async function uploadCropped(dataUrl: string) {
    if (venuePhotos.value.length >= mostPhotos) return
    await change(async () => {
      const photo = await write<VenuePhoto>('/venue/photos', { body: { dataUrl } })
      venuePhotos.value = [...venuePhotos.value, photo]
    })
  }

  async function removePhoto(id: string) {
    await change(async () => {
      await apiCall(`/venue/photos/${id}`, { method: 'DELETE' })
      venuePhotos.value = venuePhotos.value.filter((photo) => photo.id !== id)
    })
  }

  async function change(send: () => Promise<void>) {
    photoBusy.value = true
    error.value = ''
    try {
      await send()
    } catch (failure) {
      const isFull = failure instanceof ApiError && failure.message === 'MAX_PHOTOS'
      error.value = isFull ? labels.PARAMS_PHOTOS_MAX : errorText(labels, failure)
    } finally {
      photoBusy.value = false
    }
  }

  return {
    venuePhotos,
    photoBusy,
    cropFiles,
    cropOpen,
    load,
    onPhotoFiles,
    uploadCropped,
    removePhoto,
  }
}
