import { apiCall } from '@/core/api/client'
import { squareThumbnail } from '@/media/squareThumbnail'
import { showNewThumb } from '@/media/useMenuThumbs'

const pathOf = (itemId: string) => `/menu/items/${itemId}/photo`

/**
 * Stores a dish's photo, a JPEG as a data URL, with the small picture that lists show: that comes
 * back. Where it can't be made the photo itself has to do, and other devices make it later.
 */
export async function storeDishPhoto(itemId: string, dataUrl: string): Promise<string> {
  const thumbUrl = await squareThumbnail(dataUrl).catch(() => null)
  await apiCall(pathOf(itemId), { method: 'PUT', body: { dataUrl, thumbUrl } })
  const picture = thumbUrl ?? dataUrl
  showNewThumb(itemId, picture)
  return picture
}

export async function removeDishPhoto(itemId: string) {
  await apiCall(pathOf(itemId), { method: 'DELETE' })
  showNewThumb(itemId, null)
}
