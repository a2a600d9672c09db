import { isNative } from '@/core/api/device'
import { useLabels } from '@/core/i18n/labels'
import { parsePageRule } from '@/device/files/pageRule'
import { documentPage, type ShareOption } from './documentPage'
import { baseDocumentStyle } from './documentStyle'
import { showDocumentOverlay } from './showDocumentOverlay'
import { openPrintWindow, writePrintWindow } from './printWindow'

/**
 * Shows a document to be printed or shared. `body` is HTML: everything in it that people typed has
 * passed through `escapeHtml`. Browsers allow the window only while a tap is handled; a screen that
 * must load something first opens it before that and hands it over.
 */
export function openPrintable(
  title: string,
  body: string,
  style = baseDocumentStyle,
  printLabel?: string,
  openedWindow?: Window | null,
  share?: ShareOption,
) {
  const labels = useLabels()
  const captions = {
    print: printLabel || labels.PRINT_PDF,
    share: share?.label || labels.SHARE_BTN,
    close: labels.CLOSE,
  }
  if (isNative()) openedWindow?.close()
  const target = isNative() ? null : (openedWindow ?? openPrintWindow())
  if (target) {
    writePrintWindow(target, { title, style, body, captions, text: share?.text || title })
    return
  }
  // A browser that blocks windows has the document within the page, as phones do.
  const page = documentPage(title, style, body)
  showDocumentOverlay({ page, title, captions, share, pageOptions: parsePageRule(style) })
}
