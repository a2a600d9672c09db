import { ref, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { downscaleImage } from '@/media/downscaleImage'
import { squareThumbnail } from '@/media/squareThumbnail'
import type { AnswerForm } from './optionsForm'

/** Small pictures of answers: sent at once, and the answer's own as soon as the questions are saved. */
export function useAnswerPhotos(error: Ref<string>) {
  const labels = useLabels()
  /** The answer whose picture is on its way. */
  const sending = ref<string>()

  async function thumbnailOf(file: File): Promise<string> {
    try {
      return await squareThumbnail(await downscaleImage(file, 1200, 0.8))
    } catch {
      throw new Error('IMAGE_FORMAT_UNSUPPORTED')
    }
  }

  async function send(answer: AnswerForm, file: File) {
    sending.value = answer.key
    error.value = ''
    try {
      const body = { thumbUrl: await thumbnailOf(file) }
      const photo = await apiCall<{ id: string; thumbUrl: string }>('/menu/option-photos', {
        method: 'POST',
        body,
      })
      answer.photoId = photo.id
      answer.photoThumb = photo.thumbUrl
    } catch (failure) {
      error.value = errorText(labels, failure)
    } finally {
      if (sending.value === answer.key) sending.value = undefined
    }
  }

  return { sending, send }
}
