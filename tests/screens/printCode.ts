import { BarcodeFormat, QRCodeWriter } from '@zxing/library'

export interface Print {
  /** Pixels for each of the code's squares. */
  square?: number
  width?: number
  ink?: string
  paper?: string
  /** Newsprint: only every second dot of a dark square has ink. */
  dotted?: boolean
}

/** A picture with a QR code at its left. */
export function printCode(text: string, print: Print = {}): HTMLCanvasElement {
  const { square = 8, width = 400, ink = '#000', paper = '#fff', dotted = false } = print
  const code = new QRCodeWriter().encode(text, BarcodeFormat.QR_CODE, 0, 0, new Map())
  const picture = document.createElement('canvas')
  picture.width = width
  picture.height = code.getHeight() * square
  const pen = picture.getContext('2d')
  if (!pen) throw new Error('Nothing to draw on')
  pen.fillStyle = paper
  pen.fillRect(0, 0, picture.width, picture.height)
  pen.fillStyle = ink
  const size = dotted ? 1 : square
  for (let y = 0; y < picture.height; y += size) {
    for (let x = 0; x < code.getWidth() * square; x += size) {
      const dark = code.get(Math.floor(x / square), Math.floor(y / square))
      if (dark && !(dotted && (x + y) % 2)) pen.fillRect(x, y, size, size)
    }
  }
  return picture
}
