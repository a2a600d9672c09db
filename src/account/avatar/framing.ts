import { croppedStyle, cropScale, keepCovered, type Crop } from '@/media/crop/crop'

/** The square in which people frame their photo, as wide as it stands on the screen (px). */
export const frameSize = 260
const frame = { width: frameSize, height: frameSize }
/** The picture that is kept. */
const photoSize = 256
const photoQuality = 0.85
export const largestZoom = 3

interface Size {
  width: number
  height: number
}

/** The nearest framing that shows nothing but the picture. */
export function keepFramed(picture: Size, { zoom, x, y }: Crop): Crop {
  return keepCovered(picture, frame, { zoom: Math.min(largestZoom, Math.max(1, zoom)), x, y })
}

/** How the picture lies behind the frame. */
export function framedStyle(picture: Size, framing: Crop) {
  return croppedStyle(picture, frame, framing)
}

/** What the frame shows, as the picture to keep. */
export function framedPhoto(picture: HTMLImageElement, { zoom, x, y }: Crop): string {
  const canvas = document.createElement('canvas')
  canvas.width = photoSize
  canvas.height = photoSize
  const surface = canvas.getContext('2d')
  if (!surface) throw new Error('no canvas context')
  surface.fillStyle = '#fff'
  surface.fillRect(0, 0, photoSize, photoSize)

  const shrink = photoSize / frameSize
  const scale = cropScale(picture, frame, zoom) * shrink
  surface.translate(photoSize / 2 + x * shrink, photoSize / 2 + y * shrink)
  surface.scale(scale, scale)
  surface.drawImage(picture, -picture.width / 2, -picture.height / 2)
  return canvas.toDataURL('image/jpeg', photoQuality)
}
