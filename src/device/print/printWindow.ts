import { runtimeConfig } from '@/core/config'
import { documentFileName } from '@/device/files/documentFileName'
import { documentPage, type Captions } from './documentPage'
import { escapeHtml } from './documentText'
import toolbarStyle from './windowToolbar.css?inline'
import toolbarScript from './windowToolbar.js?raw'

/** Null when the browser blocks it. */
export function openPrintWindow(): Window | null {
  return window.open('', '_blank', 'width=900,height=1000')
}

interface WindowDocument {
  title: string
  style: string
  body: string
  captions: Captions
  /** What goes out where the document itself can't be shared. */
  text: string
}

/** Puts the document into a window of its own, which from then on belongs to the person. */
export function writePrintWindow(target: Window, { title, style, body, ...rest }: WindowDocument) {
  if (target.closed) return
  const script = `<script>${toolbarScript}</script>`
  target.document.open()
  target.document.write(
    documentPage(title, style + toolbarStyle, toolbarHtml(title, rest) + body + script),
  )
  target.document.close()
}

/** The script reads what it shares from here: no text of people's gets into its code. */
function toolbarHtml(title: string, { captions, text }: Pick<WindowDocument, 'captions' | 'text'>) {
  const data = {
    'data-title': title,
    'data-text': text,
    'data-file-name': documentFileName(title, 'html'),
    'data-messaging-url': runtimeConfig().messagingUrl,
  }
  const attributes = Object.entries(data).map(([name, value]) => `${name}="${escapeHtml(value)}"`)
  return `<div class="toolbar" ${attributes.join(' ')}>
<button type="button" class="print">${escapeHtml(captions.print)}</button>
<button type="button" class="share">${escapeHtml(captions.share)}</button>
<button type="button" class="close">${escapeHtml(captions.close)}</button>
</div>`
}
