import { apiCall } from '@/core/api/client'

/** Pictures by option id. */
export type OptionPhotos = Record<string, string>

const keptFor = 60_000
const loading = new Map<string, Promise<OptionPhotos>>()

/** The pictures of an item's options, fetched once a minute whoever asks. Never fails. */
export function loadOptionPhotos(address: string): Promise<OptionPhotos> {
  let photos = loading.get(address)
  if (!photos) {
    photos = apiCall<OptionPhotos>(address, { silentBackground: true }).catch(() => {
      loading.delete(address)
      return {}
    })
    loading.set(address, photos)
    setTimeout(() => loading.delete(address), keptFor)
  }
  return photos
}
