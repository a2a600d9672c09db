import { createApp } from 'vue'
import type { PageOptions } from '@/device/files/pageRule'
import DocumentOverlay from './DocumentOverlay.vue'
import type { Captions, ShareOption } from './documentPage'

export interface OverlayDocument {
  page: string
  title: string
  captions: Captions
  share?: ShareOption
  pageOptions: PageOptions
}

/** Covers the screen with a document, where no window can be opened for it. */
export function showDocumentOverlay(document: OverlayDocument) {
  const host = window.document.createElement('div')
  window.document.body.append(host)
  const overlay = createApp(DocumentOverlay, {
    ...document,
    onClose() {
      overlay.unmount()
      host.remove()
    },
  })
  overlay.mount(host)
}
