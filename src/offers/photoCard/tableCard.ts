import { drawCode } from '../ownPicture/ownPicture'

/** What stands on one table's card. */
export interface TableCard {
  venueName: string
  label: string
  roomName: string
  /** Guests of a venue with one room needn't be told which. */
  showRooms: boolean
  /** What invites guests to scan, the venue's own language first. */
  texts: readonly string[]
  /** The code's rows, without a quiet zone: the card's margins are white. */
  code: boolean[][]
}

/** The card's measures are in units of its own, so that it looks the same at every size. */
export const cardWidth = 1640
const margin = 100
const codeSide = cardWidth - 2 * margin
const cornerRadius = 32

const codeTop = (showRooms: boolean) => (showRooms ? 620 : 510)

export function tableCardHeight(showRooms: boolean, texts: number): number {
  const textBlock = texts ? 120 + (texts - 1) * 90 + 70 : 100
  return codeTop(showRooms) + codeSide + textBlock
}

const smallestFont = 10

/** Sets the largest font in which the text is as wide as allowed, and returns its size. */
export function fitCardFont(
  surface: Pick<CanvasRenderingContext2D, 'font' | 'measureText'>,
  text: string,
  width: number,
  startSize: number,
  weight = 700,
): number {
  let size = Math.max(smallestFont, Math.round(startSize))
  const setFont = () => (surface.font = `${weight} ${size}px system-ui, sans-serif`)
  setFont()
  while (size > smallestFont && surface.measureText(text).width > width) {
    size -= 2
    setFont()
  }
  return size
}

/** Draws the card with its left upper corner at this place; `scale` is pixels for each unit. */
export function drawTableCard(
  surface: CanvasRenderingContext2D,
  left: number,
  top: number,
  scale: number,
  card: TableCard,
) {
  const { venueName, label, roomName, showRooms, texts, code } = card
  surface.fillStyle = '#fff'
  surface.beginPath()
  surface.roundRect(
    left,
    top,
    cardWidth * scale,
    tableCardHeight(showRooms, texts.length) * scale,
    Math.round(cornerRadius * scale),
  )
  surface.fill()

  surface.textAlign = 'center'
  surface.textBaseline = 'alphabetic'
  function write(text: string, baseline: number, size: number, weight: number, colour: string) {
    fitCardFont(surface, text, codeSide * scale, size * scale, weight)
    surface.fillStyle = colour
    surface.fillText(text, left + (cardWidth / 2) * scale, top + baseline * scale)
  }

  if (venueName.trim()) write(venueName.trim(), 190, 92, 500, '#555555')
  write(label || '—', 430, 210, 700, '#111111')
  if (showRooms && roomName) write(roomName, 560, 72, 500, '#555555')

  const above = codeTop(showRooms)
  drawCode(surface, code, left + margin * scale, top + above * scale, codeSide * scale)
  texts.forEach((text, index) => {
    const baseline = above + codeSide + 120 + index * 90
    if (index) write(text, baseline, 62, 500, '#555555')
    else write(text, baseline, 84, 700, '#111111')
  })
}
