import { BrowserQRCodeReader } from '@zxing/browser'

/** What a camera in somebody's hand reads off a picture on white paper; fails where it finds no code. */
export async function readCode(address: string): Promise<string> {
  const picture = new Image()
  picture.src = address
  await picture.decode()
  // A hand is never quite still, comes nearer to a sheet with a small code on it, and the camera
  // looks until it has read something.
  for (const width of [210, Math.max(400, picture.naturalWidth)]) {
    for (const tilt of [2, 5, 9, 0]) {
      try {
        return readHeld(picture, width, tilt)
      } catch {
        // The next look.
      }
    }
  }
  throw new Error('No code can be read')
}

function readHeld(picture: HTMLImageElement, width: number, degrees: number): string {
  const height = (width * picture.naturalHeight) / picture.naturalWidth
  const paper = document.createElement('canvas')
  paper.width = paper.height = Math.hypot(width, height) + 40
  const pen = paper.getContext('2d')
  if (!pen) throw new Error('Nothing to draw on')
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, paper.width, paper.height)
  pen.translate(paper.width / 2, paper.height / 2)
  pen.rotate((degrees * Math.PI) / 180)
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(picture, -width / 2, -height / 2, width, height)
  return new BrowserQRCodeReader().decodeFromCanvas(paper).getText()
}
