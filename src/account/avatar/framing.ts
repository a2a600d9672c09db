/** The square in which people frame their photo, as wide as it stands on the screen (px). */
export const frameSize = 260
/** The picture that is kept. */
const photoSize = 256
const photoQuality = 0.85
export const largestZoom = 3

interface Size {
  width: number
  height: number
}

/** How a picture lies behind the frame: enlarged, and moved away from the middle (px). */
export interface Framing {
  zoom: number
  x: number
  y: number
}

/** How large a picture is drawn. Without a zoom its shorter side just fills the frame. */
export function scaleOf({ width, height }: Size, zoom: number): number {
  return (frameSize / Math.min(width, height)) * zoom
}

/** The nearest framing that shows nothing but the picture. */
export function keepFramed(picture: Size, { zoom, x, y }: Framing): Framing {
  const kept = Math.min(largestZoom, Math.max(1, zoom))
  const scale = scaleOf(picture, kept)
  const within = (offset: number, side: number) => {
    const limit = Math.max(0, (side * scale - frameSize) / 2)
    return Math.max(-limit, Math.min(limit, offset))
  }
  return { zoom: kept, x: within(x, picture.width), y: within(y, picture.height) }
}

/** What the frame shows, as the picture to keep. */
export function framedPhoto(picture: HTMLImageElement, { zoom, x, y }: Framing): string {
  const canvas = document.createElement('canvas')
  canvas.width = photoSize
  canvas.height = photoSize
  const surface = canvas.getContext('2d')
  if (!surface) throw new Error('no canvas context')
  surface.fillStyle = '#fff'
  surface.fillRect(0, 0, photoSize, photoSize)

  const shrink = photoSize / frameSize
  const scale = scaleOf(picture, zoom) * shrink
  surface.translate(photoSize / 2 + x * shrink, photoSize / 2 + y * shrink)
  surface.scale(scale, scale)
  surface.drawImage(picture, -picture.width / 2, -picture.height / 2)
  return canvas.toDataURL('image/jpeg', photoQuality)
}
