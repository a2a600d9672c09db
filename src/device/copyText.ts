/**
 * Puts a text on the clipboard, from within a tap, and says whether it is there. Pages that a venue's
 * own network serves without a certificate have no clipboard: there the text is copied as if somebody
 * had marked it.
 */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copyMarked(text)
  }
}

function copyMarked(text: string): boolean {
  const marked = document.createElement('span')
  marked.textContent = text
  marked.style.cssText = 'position: fixed; opacity: 0; white-space: pre; user-select: text'
  document.body.append(marked)
  getSelection()?.selectAllChildren(marked)
  try {
    return document.execCommand('copy')
  } finally {
    marked.remove()
  }
}
