/*
 * Keeps the photos of the camera that is chosen in the plan, and adds, deletes and opens them. A
 * change of camera empties the list and starts a new read, whose answer counts only while that
 * camera is still chosen. Failures are shown through the plan's own notices.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { downscaleImage } from '@/media/downscaleImage'
import type { FloorElement } from '../records'
import type { FloorPlanEditor } from './useFloorPlan'

/** What is seen from a point of the room. */
interface ElementPhoto {
  id: string
  dataUrl: string
}

/** The photos of the chosen camera. */
export function useElementPhotos(plan: FloorPlanEditor) {
  const { complain } = plan
  const photos = shallowRef<readonly ElementPhoto[]>([])
  const uploading = ref(false)
  const { write } = createRepeatableWrite()
  /** The photo that is looked at. */
  const viewed = ref<number>()
  // Undefined for any other kind of element, which empties the list and makes `add` do nothing.
  const cameraId = computed(() => (plan.element?.type === 'camera' ? plan.element.id : undefined))
  let loading: Promise<void> | undefined

  // With the sync flush `loading` already belongs to the new camera when the line after the choice
  // runs, so `look` can be called at once and waits for the right read.
  watch(
    cameraId,
    (id) => {
      photos.value = []
      viewed.value = undefined
      loading = id ? load(id) : undefined
    },
    { flush: 'sync' },
  )

  async function load(id: string) {
    try {
      const found = await apiCall<ElementPhoto[]>(`/floor/elements/${id}/photos`)
      if (id === cameraId.value) photos.value = found
    } catch (error) {
      if (id === cameraId.value) complain(error)
    }
  }

  /** Shows what is seen from a camera, as soon as it is known. */
  async function look({ id }: FloorElement) {
    // `load` catches its own errors, so this goes on after a failed read too; the list is then
    // empty and nothing opens.
    await loading
    if (id === cameraId.value && photos.value.length) viewed.value = 0
  }

  async function add(files: readonly File[]) {
    // Fixed for the whole run: files go on to this camera even if another is chosen meanwhile, and
    // only the list on screen is left alone.
    const id = cameraId.value
    if (!id || !plan.isOwner || uploading.value) return
    uploading.value = true
    try {
      // One after the other, so photos stay in the order of the files. The first failure ends the
      // run, but what was stored before it stays.
      for (const file of files) {
        const dataUrl = await downscaleImage(file, 1280, 0.7).catch(() => {
          throw new Error('IMAGE_FORMAT_UNSUPPORTED')
        })
        const path = `/floor/elements/${id}/photos`
        const photo = await write<ElementPhoto>(path, { body: { dataUrl } })
        if (id === cameraId.value) photos.value = [...photos.value, photo]
      }
    } catch (error) {
      complain(error)
    } finally {
      uploading.value = false
    }
  }

  async function remove({ id }: ElementPhoto) {
    try {
      await deleteRecord(`/floor/photos/${id}`)
      photos.value = photos.value.filter((photo) => photo.id !== id)
    } catch (error) {
      complain(error)
    }
  }

  return reactive({ photos, uploading, viewed, look, add, remove })
}

export type ElementPhotos = ReturnType<typeof useElementPhotos>
