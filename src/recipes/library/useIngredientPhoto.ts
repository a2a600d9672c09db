import { ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { downscaleImage } from '@/media/downscaleImage'
import { squareThumbnail } from '@/media/squareThumbnail'

/** The picture by which cooks know an ingredient. It is stored at once, whatever else is edited. */
export function useIngredientPhoto(id: string, fail: (text: string) => void) {
  const labels = useLabels()
  const path = `/ingredients/${id}/photo`
  const picture = ref('')
  const busy = ref(false)

  async function load() {
    // Without its picture an ingredient can be edited all the same.
    const stored = await apiCall<{ thumbUrl?: string }>(path).catch(() => null)
    // Somebody may have taken a new one meanwhile.
    if (!busy.value) picture.value ||= stored?.thumbUrl ?? ''
  }

  async function store(thumbUrl: string) {
    await (thumbUrl
      ? apiCall(path, { method: 'PUT', body: { thumbUrl } })
      : apiCall(path, { method: 'DELETE' }))
    picture.value = thumbUrl
  }

  async function change(make: () => Promise<string>) {
    busy.value = true
    fail('')
    const thumbUrl = await make().catch(() => null)
    if (thumbUrl === null) fail(labels.POSTER_IMG_ERROR)
    else await store(thumbUrl).catch((error: unknown) => fail(errorText(labels, error)))
    busy.value = false
  }

  function upload([file]: readonly File[]) {
    if (file) void change(async () => squareThumbnail(await downscaleImage(file, 1200, 0.8)))
  }

  const remove = () => change(async () => '')

  return { picture, busy, load, upload, remove }
}
