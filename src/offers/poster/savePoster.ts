import { isNative } from '@/core/api/device'
import { downloadFile } from '@/device/files/downloadFile'
import { fileToDataUrl } from '@/device/files/fileToDataUrl'
import { sharePdfNative } from '@/device/files/nativeDocuments'

const paper = { widthMm: 210, heightMm: 297, marginMm: 10 }

/** The picture in the middle of an upright sheet of A4. */
const sheetOf = (address: string) => `<!doctype html>
<meta charset="utf-8">
<style>
  @page { size: A4 portrait; margin: ${paper.marginMm}mm }
  body { margin: 0; text-align: center }
  img { max-width: 100%; max-height: 277mm }
</style>
<img src="${address}" alt="">`

/**
 * Hands over what was drawn, and empties the surface: a browser keeps a PNG, a phone shares a PDF for
 * the printer.
 */
export async function savePoster(canvas: HTMLCanvasElement, name: string) {
  const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/png'))
  // Browsers keep an unused surface for a while, and a phone has room for only a few.
  canvas.width = canvas.height = 0
  if (!picture) throw new Error('POSTER_TOO_LARGE')
  if (!isNative()) downloadFile(picture, `${name}.png`)
  else if (!(await sharePdfNative(sheetOf(await fileToDataUrl(picture)), name, paper)))
    throw new Error('POSTER_PDF_FAILED')
}
