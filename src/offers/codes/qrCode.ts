import { encode, renderSVG } from 'uqr'

interface QrOptions {
  /** How much of the code may be hidden: M is for screens, H for paper and for codes with a logo. */
  correction: 'M' | 'H'
  /** Empty squares around the code, without which no camera finds it: 4, or 0 where it lies on white. */
  quietZone: number
}

const encoderOptions = ({ correction, quietZone }: QrOptions) => ({
  ecc: correction,
  border: quietZone,
})

/** The code's rows from above, the quiet zone included; true is dark. */
export function qrModules(text: string, options: QrOptions): boolean[][] {
  return encode(text, encoderOptions(options)).data
}

/** As sharp as any printer. */
export function qrSvg(text: string, options: QrOptions): string {
  return renderSVG(text, encoderOptions(options))
}

/**
 * A picture as a data address. Each square gets the same whole number of pixels, so that none is
 * blurred: the picture is as wide as that allows, at most `width` and at least one pixel a square.
 */
export function qrPng(text: string, width: number, options: QrOptions): string {
  const rows = qrModules(text, options)
  const square = Math.max(1, Math.floor(width / rows.length))
  const picture = document.createElement('canvas')
  picture.width = picture.height = rows.length * square
  const pen = picture.getContext('2d')
  if (!pen) throw new Error('No picture can be drawn on this device')
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, picture.width, picture.height)
  pen.fillStyle = '#000'
  rows.forEach((row, y) =>
    row.forEach((dark, x) => {
      if (dark) pen.fillRect(x * square, y * square, square, square)
    }),
  )
  return picture.toDataURL('image/png')
}
