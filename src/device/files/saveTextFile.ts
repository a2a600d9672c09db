import { isNative } from '@/core/api/device'
import { downloadFile } from './downloadFile'
import { MorentaFiles, shareFileUri } from './nativeDocuments'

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
  downloadFile(new Blob([text], { type }), fileName)
}
