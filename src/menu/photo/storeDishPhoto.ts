import { apiCall } from '@/core/api/client'
import { squareThumbnail } from '@/media/squareThumbnail'

/**
 * Stores a dish's photo, a JPEG as a data URL, with the small picture that lists show. Without the
 * small one, which is what comes back, other devices make it later.
 */
export async function storeDishPhoto(itemId: string, dataUrl: string): Promise<string | null> {
  const thumbUrl = await squareThumbnail(dataUrl).catch(() => null)
  await apiCall(`/menu/items/${itemId}/photo`, { method: 'PUT', body: { dataUrl, thumbUrl } })
  return thumbUrl
}
