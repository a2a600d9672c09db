/** Adds a sentence to a long text. */
export function appendSentence(text: string, said: string): string {
  return [text, said].map(endSentence).join(' ').trim()
}

/** Adds words to a short text, such as a name. */
export function appendWords(text: string, said: string): string {
  return `${text.trim()} ${said.trim()}`.trim()
}

function endSentence(text: string): string {
  const trimmed = text.trim()
  return !trimmed || /[.!?…:]$/.test(trimmed) ? trimmed : `${trimmed}.`
}
