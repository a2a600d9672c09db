const characters: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

/**
 * Makes anything fit to stand in a document as text, or in an attribute between quotes.
 * Nothing that people typed may get into a document without this.
 */
export function escapeHtml(value: unknown): string {
  return String(value ?? '').replace(/[&<>"']/g, (character) => characters[character] ?? '')
}

/** The day "2024-03-05" as 05.03.2024; any other text as it is. */
export function isoDateToDotted(text: string): string {
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})$/.exec(text.trim()) ?? []
  return year ? `${day}.${month}.${year}` : text
}
