const longestSide = 1500

export function readAsDataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error ?? new Error('FileReader failed'))
    reader.readAsDataURL(file)
  })
}

/** The picture in a size that codes are found in quickly; null when it cannot be drawn. */
export async function prepareScanImage(
  dataUrl: string,
  { grey }: { grey: boolean },
): Promise<string | null> {
  try {
    const image = new Image()
    image.src = dataUrl
    await image.decode()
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
export function stretchContrast(pixels: Uint8ClampedArray) {
  const greys: number[] = []
  let lowest = 255
  let highest = 0
  for (let i = 0; i < pixels.length; i += 4) {
    const [red = 0, green = 0, blue = 0] = pixels.subarray(i, i + 3)
    const grey = Math.round(0.299 * red + 0.587 * green + 0.114 * blue)
    greys.push(grey)
    lowest = Math.min(lowest, grey)
    highest = Math.max(highest, grey)
  }
  const range = highest - lowest || 1
  for (const [index, grey] of greys.entries()) {
    pixels.fill(((grey - lowest) * 255) / range, index * 4, index * 4 + 3)
  }
}
