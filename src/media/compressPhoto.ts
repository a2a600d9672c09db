import { decodeImage, drawImage } from './decodeImage'

interface CompressOptions {
  /** Which side of the picture `maxSide` limits. */
  axis?: 'longer' | 'shorter'
  maxBytes?: number
}

/** Devices refuse to draw larger pictures. */
const largestSide = 8192
const leastQuality = 0.6
const passes = 4

/**
 * A photo for upload, small enough to travel over a venue's network. Whatever can't be made smaller,
 * documents among it, comes back as it was.
 */
export async function compressPhoto(
  file: File,
  maxSide = 2048,
  quality = 0.82,
  { axis = 'longer', maxBytes = 3 * 1024 * 1024 }: CompressOptions = {},
): Promise<File> {
  if (!isPhotoFile(file)) return file
  try {
    const image = await decodeImage(file)
    const longer = Math.max(image.width, image.height)
    const limited = axis === 'longer' ? longer : Math.min(image.width, image.height)
    const scale = Math.min(1, maxSide / limited, largestSide / longer)
    const isSmall = scale === 1 && file.size <= maxBytes
    if (isSmall && !needsConversion(file) && !(await saysWhere(file))) return file
    for (let pass = 0; pass < passes; pass++) {
      const canvas = drawImage(image, scale * 0.8 ** pass, 'white')
      const smaller = await encode(canvas, file, quality, maxBytes)
      if (smaller && (smaller.size <= maxBytes || pass === passes - 1)) return smaller
    }
  } catch {
    // The server may still read what this device can't.
  }
  return file
}

function isPhotoFile({ type, name }: File): boolean {
  if (type === 'application/pdf' || /\.pdf$/i.test(name)) return false
  return type.startsWith('image/') || /\.(heic|heif|jpe?g|png|webp|tiff?)$/i.test(name)
}

/** Formats that only some devices can show. */
function needsConversion({ type, name }: File): boolean {
  return /^image\/(heic|heif|tiff)/.test(type) || /\.(heic|heif|tiff?)$/i.test(name)
}

/** Cameras write into their photos where they were taken, which is nobody else's business. */
async function saysWhere(file: File): Promise<boolean> {
  return /exif/i.test(new TextDecoder('latin1').decode(await file.arrayBuffer()))
}

/** Drawings keep their sharp edges as a PNG if that is small enough; all else becomes a JPEG. */
async function encode(
  canvas: HTMLCanvasElement,
  { type, name }: File,
  startQuality: number,
  maxBytes: number,
): Promise<File | null> {
  const bareName = name.replace(/\.[^.]*$/, '')
  if (type === 'image/png' || /\.png$/i.test(name)) {
    const png = await toBlob(canvas, 'image/png')
    if (png && png.size <= maxBytes) return new File([png], `${bareName}.png`, { type: png.type })
  }
  let quality = Math.max(startQuality, leastQuality)
  let jpeg = await toBlob(canvas, 'image/jpeg', quality)
  while (jpeg && jpeg.size > maxBytes && quality > leastQuality) {
    quality = Math.max(leastQuality, quality - 0.08)
    jpeg = await toBlob(canvas, 'image/jpeg', quality)
  }
  return jpeg && new File([jpeg], `${bareName}.jpg`, { type: jpeg.type })
}

function toBlob(canvas: HTMLCanvasElement, type: string, quality?: number): Promise<Blob | null> {
  return new Promise((done) => canvas.toBlob(done, type, quality))
}
