import { clearSurface, drawCode, longestSide, type PhotoPlacement } from '../ownPicture/ownPicture'
import { fitPosterLine, layVenueName, nameWeight, type MeasureText } from './posterText'

/** Empty squares around a code, without which no camera finds it. */
export const quietZone = 4

const posterWidth = 2048
const margin = 96
const contentWidth = posterWidth - 2 * margin
const cityGap = 28
const codeGap = 16

/** What stands on the poster. `code` holds the code's rows without a quiet zone. */
interface Poster {
  name: string
  city: string
  brandLine: string
  code?: boolean[][]
}

const font = (size: number, weight: number) => `${weight} ${size}px system-ui, sans-serif`
const lineHeight = (size: number) => Math.round(size * 1.2)

/** The venue's name, its city, the code, and where the platform is found. */
export function drawPlainPoster(canvas: HTMLCanvasElement, poster: Poster) {
  const { brandLine, code } = poster
  const city = poster.city.trim().toUpperCase()
  const ruler = clearSurface(canvas, 1, 1)
  const measure: MeasureText = (text, size, weight) => {
    ruler.font = font(size, weight)
    return ruler.measureText(text).width
  }
  const name = layVenueName(poster.name, contentWidth, measure)
  const citySize = fitPosterLine(city, contentWidth, 84, 500, measure)
  const brandSize = fitPosterLine(brandLine, contentWidth, 88, 600, measure)
  const cityHeight = city ? cityGap + lineHeight(citySize) : 0
  const codeTop = margin + name.lines.length * lineHeight(name.size) + cityHeight + codeGap
  const brandTop = codeTop + contentWidth + codeGap

  // A new size forgets how texts are set.
  const surface = clearSurface(canvas, posterWidth, brandTop + lineHeight(brandSize) + margin)
  surface.textAlign = 'center'
  surface.textBaseline = 'top'
  function write(text: string, top: number, size: number, weight: number, colour: string) {
    surface.font = font(size, weight)
    surface.fillStyle = colour
    surface.fillText(text, posterWidth / 2, top)
  }
  name.lines.forEach((line, index) =>
    write(line, margin + index * lineHeight(name.size), name.size, nameWeight, '#111111'),
  )
  if (city) write(city, codeTop - codeGap - lineHeight(citySize), citySize, 500, '#555555')
  if (code) drawCodeTile(surface, code, margin, codeTop, contentWidth)
  write(brandLine, brandTop, brandSize, 600, '#111111')
}

/** A camera tells a code's squares apart from this many pixels on. */
const leastSquare = 4

/**
 * The code on the owner's picture. A small picture is enlarged: the code on it is to be printed as
 * sharply as on a large one.
 */
export function drawPhotoPoster(
  canvas: HTMLCanvasElement,
  photo: HTMLCanvasElement,
  { cx, cy, size }: PhotoPlacement,
  code?: boolean[][],
) {
  const scale = longestSide / Math.max(photo.width, photo.height)
  const [width, height] = [Math.round(photo.width * scale), Math.round(photo.height * scale)]
  const surface = clearSurface(canvas, width, height)
  surface.drawImage(photo, 0, 0, width, height)
  if (!code) return
  const wanted = Math.round(Math.min(width, height) * size)
  const side = Math.max(wanted, leastSquare * (code.length + 2 * quietZone))
  const [left, top] = [Math.round(cx * width - side / 2), Math.round(cy * height - side / 2)]
  drawCodeTile(surface, code, left, top, side)
}

/** A code is only found on white, whatever it lies on. */
function drawCodeTile(
  surface: CanvasRenderingContext2D,
  code: boolean[][],
  left: number,
  top: number,
  side: number,
) {
  const quiet = Math.round((side * quietZone) / (code.length + 2 * quietZone))
  surface.fillStyle = '#fff'
  surface.beginPath()
  surface.roundRect(left, top, side, side, Math.round(side * 0.05))
  surface.fill()
  drawCode(surface, code, left + quiet, top + quiet, side - 2 * quiet)
}

/** How wide a bare code becomes: each square gets the same whole number of pixels. */
export function bareCodeWidth(squares: number, largest: number): number {
  const all = squares + 2 * quietZone
  return Math.max(1, Math.floor(largest / all)) * all
}

export function drawBareCode(canvas: HTMLCanvasElement, code: boolean[][], largest: number) {
  const width = bareCodeWidth(code.length, largest)
  const surface = clearSurface(canvas, width, width)
  const quiet = (width * quietZone) / (code.length + 2 * quietZone)
  drawCode(surface, code, quiet, quiet, width - 2 * quiet)
}
