import { isNative } from '@/core/api/device'
import { MorentaFiles, shareFileUri } from './nativeDocuments'

/** A download that reads its address late would otherwise find it gone. */
const addressLifetime = 5000

/** Hands a text over as a file: to the phone's share sheet, or as a download. */
export async function saveTextFile(
  text: string,
  fileName: string,
  title = fileName,
  type = 'text/csv;charset=utf-8',
) {
  if (isNative()) {
    try {
      const { uri } = await MorentaFiles.saveText({ text, fileName })
      await shareFileUri(uri, title)
      return
    } catch {
      // The web view may still manage a download.
    }
  }
  download(new Blob([text], { type }), fileName)
}

function download(file: Blob, fileName: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = fileName
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), addressLifetime)
}
