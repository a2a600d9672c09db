/** The picture in a file, whichever way this device can read it. */
export async function decodeImage(file: Blob): Promise<ImageBitmap | HTMLImageElement> {
  try {
    return await createImageBitmap(file)
  } catch {
    return await loadImage(file)
  }
}

async function loadImage(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(file)
  const image = new Image()
  image.src = address
  try {
    await image.decode()
    return image
  } catch {
    throw new Error('image decode failed')
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** The picture at another size, on white where a JPEG would turn what is transparent black. */
export function drawImage(
  image: ImageBitmap | HTMLImageElement,
  scale: number,
  ground?: 'white',
): HTMLCanvasElement {
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(image.width * scale))
  canvas.height = Math.max(1, Math.round(image.height * scale))
  const surface = canvas.getContext('2d')
  if (!surface) throw new Error('no canvas context')
  if (ground) {
    surface.fillStyle = ground
    surface.fillRect(0, 0, canvas.width, canvas.height)
  }
  surface.drawImage(image, 0, 0, canvas.width, canvas.height)
  return canvas
}
