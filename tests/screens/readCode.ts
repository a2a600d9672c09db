import { BrowserQRCodeReader } from '@zxing/browser'

/** What a camera reads off a picture that lies on white paper; fails where it finds no code. */
export async function readCode(address: string): Promise<string> {
  const picture = new Image()
  picture.src = address
  await picture.decode()
  // Small pictures are held nearer; the paper around them is white.
  const scale = Math.max(1, Math.ceil(400 / picture.naturalWidth))
  const [width, height] = [picture.naturalWidth * scale, picture.naturalHeight * scale]
  const paper = document.createElement('canvas')
  paper.width = width + 80
  paper.height = height + 80
  const pen = paper.getContext('2d')
  if (!pen) throw new Error('Nothing to draw on')
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, paper.width, paper.height)
  pen.imageSmoothingEnabled = false
  pen.drawImage(picture, 40, 40, width, height)
  return new BrowserQRCodeReader().decodeFromCanvas(paper).getText()
}
