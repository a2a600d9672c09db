import style from './document.css?inline'

/** What every printed document looks like; the kinds add their own rules to it. */
export const baseDocumentStyle = style
