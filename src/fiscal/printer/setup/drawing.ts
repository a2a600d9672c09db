import { containIn, outlineBitmap, thresholdPixels, type PixelMask, type Raster } from './bitmap'

type Picture = ImageBitmap | HTMLImageElement

/** A white sheet to draw on, read back dot by dot. */
function drawOnPaper(
  width: number,
  height: number,
  draw: (surface: CanvasRenderingContext2D) => void,
): Raster {
  const canvas = document.createElement('canvas')
  Object.assign(canvas, { width, height })
  const surface = canvas.getContext('2d', { willReadFrequently: true })
  if (!surface) throw new Error('no canvas context')
  surface.fillStyle = 'white'
  surface.fillRect(0, 0, width, height)
  surface.fillStyle = 'black'
  draw(surface)
  return { mask: maskFromSurface(surface, width, height), width, height }
}

function maskFromSurface(
  surface: CanvasRenderingContext2D,
  width: number,
  height: number,
): PixelMask {
  return thresholdPixels(surface.getImageData(0, 0, width, height).data)
}

/** The whole picture, as large as fits. */
export function fitImageToBitmap(image: Picture, width: number, height: number): Raster {
  return drawOnPaper(width, height, (surface) => {
    const place = containIn(image, width, height)
    // A phone's photo is ten times as wide as the paper: only every tenth dot of it would count.
    surface.imageSmoothingQuality = 'high'
    surface.drawImage(image, place.left, place.top, place.width, place.height)
  })
}

const outlineRadius = 3

export function logoOf(image: Picture, width: number, height: number, isOutlined: boolean): Raster {
  const logo = fitImageToBitmap(image, width, height)
  if (!isOutlined) return logo
  return { ...logo, mask: outlineBitmap(logo.mask, width, height, outlineRadius) }
}

/** Shows it as it will be printed, dot for dot. */
export function drawMask({ mask, width, height }: Raster, canvas: HTMLCanvasElement | null) {
  const surface = canvas?.getContext('2d')
  if (!canvas || !surface) return
  Object.assign(canvas, { width, height })
  const pixels = surface.createImageData(width, height)
  mask.forEach((isBlack, dot) => {
    pixels.data.fill(isBlack ? 0 : 255, dot * 4, dot * 4 + 3)
    pixels.data[dot * 4 + 3] = 255
  })
  surface.putImageData(pixels, 0, 0)
}

const font = 'Arial, Helvetica, sans-serif'
const smallestLetters = 14
const highestFooter = 256

/** Three lines that lead the guest to the code above them, with a pointer at each end of the first. */
export function drawTextFooter(lines: readonly string[], width: number): Raster {
  // Sizes are those of the narrowest paper.
  const unit = width / 384
  const margin = 10 * unit
  const pointer = { width: 14 * unit, height: 12 * unit, gap: 10 * unit }
  const height = Math.min(highestFooter, Math.ceil(100 * unit))

  return drawOnPaper(width, height, (surface) => {
    surface.textAlign = 'center'
    surface.textBaseline = 'middle'
    let top = margin
    lines.forEach((text, place) => {
      const isFirst = place === 0
      const band = (isFirst ? 30 : 25) * unit
      const room = width - 12 * unit - (isFirst ? 2 * (pointer.width + pointer.gap) : 0)
      const middle = top + band / 2
      const textWidth = fitText(surface, text, {
        size: (isFirst ? 26 : 21) * unit,
        weight: isFirst ? 'bold' : 'normal',
        room,
      })
      surface.fillText(text, width / 2, middle)
      if (isFirst) {
        const away = textWidth / 2 + pointer.gap + pointer.width / 2
        for (const side of [-1, 1]) {
          drawPointer(surface, width / 2 + side * away, middle, pointer)
        }
      }
      top += band
    })
  })
}

interface Letters {
  size: number
  weight: string
  room: number
}

/** Takes letters that fit, if they can still be read, and tells how wide the text is with them. */
function fitText(surface: CanvasRenderingContext2D, text: string, letters: Letters): number {
  let { size } = letters
  const measure = () => {
    surface.font = `${letters.weight} ${size}px ${font}`
    return surface.measureText(text).width
  }
  let width = measure()
  while (size > smallestLetters && width > letters.room) {
    size--
    width = measure()
  }
  return width
}

function drawPointer(
  surface: CanvasRenderingContext2D,
  x: number,
  y: number,
  { width, height }: { width: number; height: number },
) {
  surface.beginPath()
  surface.moveTo(x - width / 2, y + height / 2)
  surface.lineTo(x + width / 2, y + height / 2)
  surface.lineTo(x, y - height / 2)
  surface.fill()
}
