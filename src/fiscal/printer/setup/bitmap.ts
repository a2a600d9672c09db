import type { PrinterBitmap } from './records'

/** A picture as printers know it: one value for each dot, row by row; 1 is black, 0 is paper. */
export type PixelMask = Uint8Array

export interface Raster {
  mask: PixelMask
  width: number
  height: number
}

/** Paper has no grey: whatever is darker than the middle is printed. Counted in whole thousandths. */
export function thresholdPixels(rgba: ArrayLike<number>): PixelMask {
  const mask = new Uint8Array(rgba.length / 4)
  for (let dot = 0; dot < mask.length; dot++) {
    const [red = 0, green = 0, blue = 0] = [rgba[dot * 4], rgba[dot * 4 + 1], rgba[dot * 4 + 2]]
    if (299 * red + 587 * green + 114 * blue < 128_000) mask[dot] = 1
  }
  return mask
}

/** Where a picture stands when it is as large as fits, in the middle. */
export function containIn(
  picture: { width: number; height: number },
  width: number,
  height: number,
) {
  const scale = Math.min(height / picture.height, width / picture.width)
  const drawn = {
    width: Math.max(1, Math.round(picture.width * scale)),
    height: Math.max(1, Math.round(picture.height * scale)),
  }
  const left = Math.floor((width - drawn.width) / 2)
  const top = Math.floor((height - drawn.height) / 2)
  return { ...drawn, left, top }
}

/**
 * Leaves of every black area only a band along its inner edge, so that a dark sign doesn't come out
 * as a block. Lines up to twice as thick as the band stay whole.
 */
export function outlineBitmap(
  mask: PixelMask,
  width: number,
  height: number,
  radius: number,
): PixelMask {
  const near = offsetsWithin(radius)
  const isPaper = (x: number, y: number) =>
    x < 0 || y < 0 || x >= width || y >= height || !mask[y * width + x]
  return mask.map((isBlack, dot) => {
    if (!isBlack) return 0
    const x = dot % width
    const y = (dot - x) / width
    return near.some(([right, down]) => isPaper(x + right, y + down)) ? 1 : 0
  })
}

function offsetsWithin(radius: number): [number, number][] {
  const steps = Array.from({ length: 2 * radius + 1 }, (_, step) => step - radius)
  return steps
    .flatMap((down) => steps.map((right): [number, number] => [right, down]))
    .filter(([right, down]) => right ** 2 + down ** 2 <= radius ** 2)
}

const bytesPerRow = (width: number) => Math.ceil(width / 8)
const highestBit = 0x80
/** More arguments than this are too many for one call. */
const slice = 4096

/** Each row begins with a new byte, whose highest bit is the dot furthest left. */
export function packBitmap(mask: PixelMask, width: number, height: number): string {
  const stride = bytesPerRow(width)
  const bytes = new Uint8Array(stride * height)
  mask.forEach((isBlack, dot) => {
    const x = dot % width
    const place = ((dot - x) / width) * stride + (x >> 3)
    if (isBlack) bytes[place] = (bytes[place] ?? 0) | (highestBit >> (x & 7))
  })
  let text = ''
  for (let from = 0; from < bytes.length; from += slice) {
    text += String.fromCharCode(...bytes.subarray(from, from + slice))
  }
  return btoa(text)
}

/** What is missing at its end is paper. Fails for what is no base64. */
export function unpackBitmap(data: string, width: number, height: number): PixelMask {
  const bytes = atob(data)
  const stride = bytesPerRow(width)
  return new Uint8Array(width * height).map((_, dot) => {
    const x = dot % width
    const byte = bytes.charCodeAt(((dot - x) / width) * stride + (x >> 3)) || 0
    return byte & (highestBit >> (x & 7)) ? 1 : 0
  })
}

export function toBitmap({ mask, width, height }: Raster): PrinterBitmap {
  return { width, height, data: packBitmap(mask, width, height) }
}

export function toRaster({ data, width, height }: PrinterBitmap): Raster {
  return { mask: unpackBitmap(data, width, height), width, height }
}
