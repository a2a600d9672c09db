import { registerPlugin } from '@capacitor/core'
import { isNative } from '@/core/api/device'
import { documentFileName } from './documentFileName'
import type { PageOptions } from './pageRule'

interface SavedFile {
  uri: string
}

/** The phone shell's own plug-in for documents. */
interface MorentaFilesPlugin {
  pdfFromHtml(document: { html: string; fileName: string } & PageOptions): Promise<SavedFile>
  printHtml(job: { html: string; jobName: string } & PageOptions): Promise<void>
  saveText(file: { text: string; fileName: string }): Promise<SavedFile>
}

export const MorentaFiles = registerPlugin<MorentaFilesPlugin>('MorentaFiles')

/** Makes a PDF of the page and offers it to other applications. False where that can't be done. */
export async function sharePdfNative(
  html: string,
  title: string,
  page: PageOptions,
): Promise<boolean> {
  if (!isNative()) return false
  try {
    const fileName = documentFileName(title, 'pdf')
    const { uri } = await MorentaFiles.pdfFromHtml({ html, fileName, ...page })
    return await shareFileUri(uri, title)
  } catch {
    return false
  }
}

/** Hands the page to the phone's print service. */
export async function printHtmlNative(
  html: string,
  jobName: string,
  page: PageOptions,
): Promise<boolean> {
  if (!isNative()) return false
  try {
    await MorentaFiles.printHtml({ html, jobName, ...page })
    return true
  } catch {
    return false
  }
}

/** Offers a saved file to other applications. Somebody who closes the sheet has had the offer. */
export async function shareFileUri(uri: string, title: string): Promise<boolean> {
  try {
    const { Share } = await import('@capacitor/share')
    await Share.share({ title, files: [uri], dialogTitle: title })
    return true
  } catch (error) {
    return /cancel/i.test(error instanceof Error ? error.message : String(error))
  }
}
