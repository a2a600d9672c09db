import { decodeImage, drawImage } from './decodeImage'

/** A photo small enough to travel within a record: a JPEG as a data URL, never enlarged. */
export async function downscaleImage(file: Blob, maxSide = 1600, quality = 0.72): Promise<string> {
  const image = await decodeImage(file)
  const scale = Math.min(1, maxSide / Math.max(image.width, image.height))
  return drawImage(image, scale).toDataURL('image/jpeg', quality)
}
