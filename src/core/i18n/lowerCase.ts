/** Lower case by the rules of the page's language: the Turkish dotless i among them. */
export function toPageLowerCase(text: string): string {
  try {
    return text.toLocaleLowerCase(document.documentElement.lang || undefined)
  } catch {
    return text.toLowerCase()
  }
}

/** A label amid others. German writes its nouns, and so its labels, with a capital there, too. */
export function withinSentence(text: string): string {
  return document.documentElement.lang.startsWith('de') ? text : toPageLowerCase(text)
}
