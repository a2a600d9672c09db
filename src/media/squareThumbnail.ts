/**
 * A small square from the middle of a picture, for lists. Takes and gives data URLs; WebP where the
 * device can write it.
 */
export async function squareThumbnail(
  picture: string,
  size = 320,
  quality = 0.72,
): Promise<string> {
  const image = await decode(picture)
  const { naturalWidth: width, naturalHeight: height } = image
  const side = Math.min(width, height)
  const left = Math.round((width - side) / 2)
  const top = Math.round((height - side) / 2)

  const canvas = document.createElement('canvas')
  canvas.width = size
  canvas.height = size
  const surface = canvas.getContext('2d')
  if (!surface) throw new Error('no canvas context')
  surface.drawImage(image, left, top, side, side, 0, 0, size, size)

  const webp = canvas.toDataURL('image/webp', quality)
  return webp.startsWith('data:image/webp') ? webp : canvas.toDataURL('image/jpeg', quality)
}

async function decode(picture: string): Promise<HTMLImageElement> {
  const image = new Image()
  image.src = picture
  await image.decode().catch(() => {
    throw new Error('image decode failed')
  })
  return image
}
