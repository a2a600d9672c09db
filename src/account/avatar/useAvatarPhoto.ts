/*
 * Takes a chosen file through decoding and framing to the server, or removes the photo there.
 * `pick` sends nothing: it fills `picture` and opens the framing, and `save` later gets the
 * finished data address. Saving and removing share one task, and `pick` reports into the same
 * `error`.
 */
import { ref, shallowRef } from 'vue'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { fileToDataUrl } from '@/device/files/fileToDataUrl'

/** Changes somebody's own photo: `onChange` runs once the server has taken it. */
export function useAvatarPhoto(
  subjectType: () => string,
  /** Reads it anew, and says whether there is none. */
  isGone: () => Promise<boolean>,
  onChange: () => unknown,
) {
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
      // Rejects when the browser can't read the file as an image, so `picture` and `framing` stay
      // as they were.
      await image.decode()
    } catch {
      error.value = labels.POSTER_IMG_ERROR
      return
    }
    picture.value = image
    framing.value = true
  }

  const path = () => `/avatars/me/${subjectType()}`

  const save = (dataUrl: string) =>
    run(async () => {
      await apiCall(path(), { method: 'POST', body: { dataUrl } })
      // Reached only once the upload succeeded; after a failure the framing stays open for another
      // try.
      framing.value = false
      await onChange()
    })

  const remove = () =>
    run(async () => {
      let isRemoved = false
      // A lost answer leaves open whether the photo is gone. `isGone` then looks, and `isRemoved`
      // keeps what it found for the check that follows.
      await changeOrLook(
        apiCall(path(), { method: 'DELETE' }),
        async () => (isRemoved = await isGone()),
        () => isRemoved,
      )
      await onChange()
    })

  return { picture, framing, busy, error, pick, save, remove }
}
