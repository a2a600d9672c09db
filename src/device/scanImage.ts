/**
 * Decodes a picture from a data URL, shrinks it on a canvas and gives it back as a JPEG data URL.
 * On request its pixels are turned grey and stretched in contrast before they are encoded.
 * Whatever throws on the way ends as null.
 */
const longestSide = 1500

/** The picture in a size that codes are found in quickly; null when it cannot be drawn. */
export async function prepareScanImage(
  dataUrl: string,
  { grey }: { grey: boolean },
): Promise<string | null> {
  try {
    const image = new Image()
    image.src = dataUrl
    await image.decode()
    // A picture of 3000 by 2000 gets 0.5 and becomes 1500 by 1000; the 1 keeps smaller ones from
    // being enlarged.
    const scale = Math.min(1, longestSide / Math.max(image.naturalWidth, image.naturalHeight))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(image.naturalWidth * scale)
    canvas.height = Math.round(image.naturalHeight * scale)
    const surface = canvas.getContext('2d')
    if (!surface) return null
    surface.drawImage(image, 0, 0, canvas.width, canvas.height)
    if (grey) {
      const picture = surface.getImageData(0, 0, canvas.width, canvas.height)
      stretchContrast(picture.data)
      surface.putImageData(picture, 0, 0)
    }
    return canvas.toDataURL('image/jpeg', 0.92)
  } catch {
    return null
  }
}

/** Turns the pixels grey and spreads them from black to white, for washed-out prints. */
function stretchContrast(pixels: Uint8ClampedArray) {
  // One grey for four bytes of a pixel. They are kept because the extremes must be known before
  // any pixel can be rewritten.
  const greys = new Uint8ClampedArray(pixels.length / 4)
  let lowest = 255
  let highest = 0
  for (let index = 0; index < greys.length; index++) {
    const grey = greyAt(pixels, index * 4)
    greys[index] = grey
    lowest = Math.min(lowest, grey)
    highest = Math.max(highest, grey)
  }
  // A picture of a single shade has no range; dividing by 1 then turns it black instead of
  // dividing zero by zero.
  const range = highest - lowest || 1
  greys.forEach((grey, index) => {
    // The end is exclusive, so the fourth byte, the opacity, stays. Between 100 and 200, a grey of
    // 150 gives 127.5, stored as 128.
    pixels.fill(((grey - lowest) * 255) / range, index * 4, index * 4 + 3)
  })
}

function greyAt(pixels: Uint8ClampedArray, red: number): number {
  const [green, blue] = [red + 1, red + 2]
  return Math.round(
    0.299 * (pixels[red] ?? 0) + 0.587 * (pixels[green] ?? 0) + 0.114 * (pixels[blue] ?? 0),
  )
}
