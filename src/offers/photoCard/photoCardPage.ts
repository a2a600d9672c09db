import { clearSurface, type PhotoPlacement } from '../ownPicture/ownPicture'
import { cardWidth, drawTableCard, tableCardHeight, type TableCard } from './tableCard'

/** A page in the proportions of A6, ten pixels for each millimetre. */
const pageWidth = 1050
export const pageHeight = 1480

/** On a sheet of A4 that is folded once, a page is twice as large as A6: this gives it 300 dpi. */
const printDensity = 1.7

interface PhotoCardPage {
  /** Without one the card lies on white. */
  photo?: HTMLCanvasElement
  /** Which part of a photo stays that is wider or higher than the page: 0 is its left or upper end. */
  crop: number
  placement: PhotoPlacement
  card: TableCard
}

/** Where something of this length begins so that it lies around the middle, but within the page. */
function beginning(middle: number, length: number, page: number): number {
  return Math.min(page - length, Math.max(0, Math.round(middle * page - length / 2)))
}

/** The card's place on the page, in the page's pixels. */
export function placeCard({ cx, cy, size }: PhotoPlacement, cardHeight: number) {
  const width = Math.round(pageWidth * size)
  const scale = width / cardWidth
  const height = cardHeight * scale
  return {
    left: beginning(cx, width, pageWidth),
    top: beginning(cy, height, pageHeight),
    scale,
  }
}

/** How a photo covers the page. */
export function coverPage(photo: { width: number; height: number }, crop: number) {
  const factor = Math.max(pageWidth / photo.width, pageHeight / photo.height)
  const [width, height] = [photo.width * factor, photo.height * factor]
  return { left: (pageWidth - width) * crop, top: (pageHeight - height) * crop, width, height }
}

export function drawPhotoCardPage(
  canvas: HTMLCanvasElement,
  { photo, crop, placement, card }: PhotoCardPage,
  density = 1,
) {
  const surface = clearSurface(canvas, pageWidth * density, pageHeight * density)
  surface.scale(density, density)
  if (photo) {
    const { left, top, width, height } = coverPage(photo, crop)
    surface.drawImage(photo, left, top, width, height)
  }
  const cardHeight = tableCardHeight(card.showRooms, card.texts.length)
  const { left, top, scale } = placeCard(placement, cardHeight)
  drawTableCard(surface, left, top, scale, card)
}

/**
 * The page for the printer, as a data address. A JPEG: forty pages with a photo would be more than a
 * phone can hold as PNGs. Where there is no memory for the sharpest page, a plain one is printed.
 */
export function printedPage(page: PhotoCardPage): string {
  const canvas = document.createElement('canvas')
  try {
    for (const density of [printDensity, 1]) {
      drawPhotoCardPage(canvas, page, density)
      const picture = canvas.toDataURL('image/jpeg', 0.92)
      if (picture.startsWith('data:image/')) return picture
    }
    throw new Error('POSTER_TOO_LARGE')
  } finally {
    // Browsers keep an unused surface for a while, and a phone has room for only a few.
    canvas.width = canvas.height = 0
  }
}
