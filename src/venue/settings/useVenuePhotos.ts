import { ref, shallowRef } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import type { VenuePhoto } from '../records'

export const mostPhotos = 8

export type VenuePhotos = ReturnType<typeof useVenuePhotos>

/** The photos in which guests see the venue. */
export function useVenuePhotos() {
  const labels = useLabels()
  const { write } = createRepeatableWrite()
  const venuePhotos = shallowRef<VenuePhoto[]>([])
  /** Until then nobody knows how many there are. */
  const photosLoaded = ref(false)
  /** Why they couldn't be read. */
  const photosUnread = ref('')
  const photoBusy = ref(false)
  const photoError = ref('')
  /** Cropped, but not stored: nobody wants to choose and crop them once more. */
  const unsent = shallowRef<readonly string[]>([])
  let isSending = false
  /** Chosen, but not cropped yet. */
  const cropFiles = shallowRef<File[]>([])
  const cropOpen = ref(false)

  /** The page does without them, and offers to try again. */
  async function load() {
    photoBusy.value = true
    try {
      await read()
    } catch (failure) {
      photosUnread.value = errorText(labels, failure)
    } finally {
      photoBusy.value = false
    }
  }

  async function read() {
    venuePhotos.value = await apiCall<VenuePhoto[]>('/venue/photos')
    photosLoaded.value = true
    photosUnread.value = ''
  }

  function onPhotoFiles(files: readonly File[]) {
    if (!files.length) return
    const room = mostPhotos - venuePhotos.value.length
    photoError.value = files.length > room ? labels.PARAMS_PHOTOS_MAX : ''
    cropFiles.value = files.slice(0, Math.max(0, room))
    cropOpen.value = cropFiles.value.length > 0
  }

  async function uploadCropped(dataUrl: string) {
    if (venuePhotos.value.length >= mostPhotos) return
    unsent.value = [...unsent.value, dataUrl]
    await sendPhotos()
  }

  /** One after the other, in the order in which guests will see them. */
  async function sendPhotos() {
    if (isSending) return
    isSending = true
    await change(async () => {
      for (let [dataUrl] = unsent.value; dataUrl; [dataUrl] = unsent.value) {
        const photo = await write<VenuePhoto>('/venue/photos', { body: { dataUrl } })
        unsent.value = unsent.value.slice(1)
        venuePhotos.value = [...venuePhotos.value, photo]
      }
    })
    isSending = false
  }

  /** Whoever closes the failure has thought better of it. */
  function giveUp() {
    photoError.value = ''
    unsent.value = []
  }

  async function removePhoto(id: string) {
    await change(async () => {
      const isGone = () => venuePhotos.value.every((photo) => photo.id !== id)
      await changeOrLook(deleteRecord(`/venue/photos/${id}`), read, isGone)
      venuePhotos.value = venuePhotos.value.filter((photo) => photo.id !== id)
    })
  }

  async function change(send: () => Promise<void>) {
    photoBusy.value = true
    photoError.value = ''
    try {
      await send()
    } catch (failure) {
      const isFull = failure instanceof ApiError && failure.message === 'MAX_PHOTOS'
      if (isFull) unsent.value = []
      photoError.value = isFull ? labels.PARAMS_PHOTOS_MAX : errorText(labels, failure)
    } finally {
      photoBusy.value = false
    }
  }

  return {
    venuePhotos,
    photoBusy,
    photoError,
    unsent,
    photosLoaded,
    photosUnread,
    sendPhotos,
    giveUp,
    cropFiles,
    cropOpen,
    load,
    onPhotoFiles,
    uploadCropped,
    removePhoto,
  }
}
