import { decodeImage, drawImage } from '@/media/decodeImage'

/** Where a code lies on a picture. */
export interface PhotoPlacement {
  /** Its middle, as a part of the picture's width and height. */
  cx: number
  cy: number
  /** Its width, as a part of the picture's. */
  size: number
}

/** More than this no printer shows on a card or a window, and phones run out of memory. */
export const longestSide = 2400

/** The picture in an owner's file, made smaller where the camera took more than paper shows. */
export async function readOwnPicture(file: Blob): Promise<HTMLCanvasElement> {
  try {
    const image = await decodeImage(file)
    const picture = drawImage(image, Math.min(1, longestSide / Math.max(image.width, image.height)))
    // A camera's whole photo takes up to 200 MB.
    if ('close' in image) image.close()
    return picture
  } catch {
    throw new Error('POSTER_IMG_ERROR')
  }
}

/** An empty white surface of this size. */
export function clearSurface(
  canvas: HTMLCanvasElement,
  width: number,
  height: number,
): CanvasRenderingContext2D {
  canvas.width = width
  canvas.height = height
  const surface = canvas.getContext('2d')
  if (!surface) throw new Error('POSTER_TOO_LARGE')
  surface.imageSmoothingQuality = 'high'
  surface.fillStyle = '#fff'
  surface.fillRect(0, 0, width, height)
  return surface
}

/** Draws a code (`qrModules`) so that each of its squares ends between two pixels: none is blurred. */
export function drawCode(
  surface: CanvasRenderingContext2D,
  rows: boolean[][],
  left: number,
  top: number,
  side: number,
) {
  const pixels = surface.getTransform().a
  const edge = (start: number, square: number) =>
    Math.round((start + (square * side) / rows.length) * pixels) / pixels
  surface.fillStyle = '#000'
  rows.forEach((row, y) =>
    row.forEach((dark, x) => {
      if (!dark) return
      const [from, above] = [edge(left, x), edge(top, y)]
      surface.fillRect(from, above, edge(left, x + 1) - from, edge(top, y + 1) - above)
    }),
  )
}
