import { BrowserQRCodeReader } from '@zxing/browser'

/** What a camera in somebody's hand reads off a picture on white paper; fails where it finds no code. */
export async function readCode(address: string): Promise<string> {
  const picture = new Image()
  picture.src = address
  await picture.decode()
  // A hand is never quite still, and the camera looks until it has read something.
  for (const tilt of [2, 5]) {
    try {
      return readHeld(picture, tilt)
    } catch {
      // The next look.
    }
  }
  return readHeld(picture, 9)
}

function readHeld(picture: HTMLImageElement, degrees: number): string {
  const size = 210
  const paper = document.createElement('canvas')
  paper.width = paper.height = size * 1.5
  const pen = paper.getContext('2d')
  if (!pen) throw new Error('Nothing to draw on')
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, paper.width, paper.height)
  pen.translate(paper.width / 2, paper.height / 2)
  pen.rotate((degrees * Math.PI) / 180)
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(picture, -size / 2, -size / 2, size, size)
  return new BrowserQRCodeReader().decodeFromCanvas(paper).getText()
}
