import { computed, reactive, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { downscaleImage } from '@/media/downscaleImage'
import { removeDishPhoto, storeDishPhoto } from '../photo/storeDishPhoto'

/** The photo in a dish's form: the stored one, or another that is stored once the form is saved. */
export function useItemPhoto() {
  const labels = useLabels()
  const stored = ref('')
  const picked = shallowRef('')
  const loading = ref(false)
  const pickError = ref('')
  /** Why the stored one can't be seen. The form does without it. */
  const readError = ref('')
  let opening = 0

  /** Nothing is loaded for a new dish. */
  async function open(itemId: string) {
    opening++
    stored.value = picked.value = pickError.value = readError.value = ''
    loading.value = false
    if (itemId) await read(itemId)
  }

  async function read(itemId: string) {
    const own = opening
    readError.value = ''
    loading.value = true
    try {
      const { dataUrl = '' } = await apiCall<{ dataUrl?: string }>(`/menu/items/${itemId}/photo`)
      if (own === opening) stored.value = dataUrl
    } catch (failure) {
      if (own === opening) readError.value = errorText(labels, failure)
    } finally {
      if (own === opening) loading.value = false
    }
  }

  async function pick([file]: readonly File[]) {
    if (!file) return
    const own = opening
    pickError.value = ''
    try {
      const dataUrl = await downscaleImage(file, 1200, 0.8)
      if (own === opening) picked.value = dataUrl
    } catch {
      if (own === opening) pickError.value = labels.IMAGE_FORMAT_UNSUPPORTED
    }
  }

  /** Whether a photo was there to be stored. */
  async function save(itemId: string): Promise<boolean> {
    const dataUrl = picked.value
    if (!dataUrl) return false
    const own = opening
    await storeDishPhoto(itemId, dataUrl)
    if (own === opening) {
      stored.value = dataUrl
      picked.value = ''
    }
    return true
  }

  /** One that nobody has stored yet only gives way to the one before it. */
  async function remove(itemId: string): Promise<void> {
    if (picked.value) {
      picked.value = ''
      return
    }
    const own = opening
    await removeDishPhoto(itemId)
    if (own === opening) stored.value = ''
  }

  return reactive({
    shown: computed(() => picked.value || stored.value),
    hasStored: computed(() => !!stored.value),
    loading,
    pickError,
    readError,
    open,
    read,
    pick,
    save,
    remove,
  })
}
