/** Lower case by the rules of the page's language: the Turkish dotless i among them. */
export function toPageLowerCase(text: string): string {
  try {
    return text.toLocaleLowerCase(document.documentElement.lang || undefined)
  } catch {
    return text.toLowerCase()
  }
}
