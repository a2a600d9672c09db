import { ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { fileToDataUrl } from '@/device/files/fileToDataUrl'

/** Changes somebody's own photo: `onChange` runs once the server has taken it. */
export function useAvatarPhoto(subjectType: () => string, onChange: () => unknown) {
  const labels = useLabels()
  const picture = shallowRef<HTMLImageElement>()
  const framing = ref(false)
  const { running: busy, error, run } = useTask()

  async function pick([file]: File[]) {
    if (!file) return
    error.value = ''
    const image = new Image()
    try {
      image.src = await fileToDataUrl(file)
      await image.decode()
    } catch {
      error.value = labels.POSTER_IMG_ERROR
      return
    }
    picture.value = image
    framing.value = true
  }

  async function change(method: 'POST' | 'DELETE', body?: object) {
    await run(async () => {
      await apiCall(`/avatars/me/${subjectType()}`, { method, body })
      framing.value = false
      await onChange()
    })
  }

  return {
    picture,
    framing,
    busy,
    error,
    pick,
    save: (dataUrl: string) => change('POST', { dataUrl }),
    remove: () => change('DELETE'),
  }
}
