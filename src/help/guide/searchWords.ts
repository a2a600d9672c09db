/**
 * A text as it is compared: without accents and capitals. Every character stays at its place, so
 * that what is found can be marked in the text as it was written.
 */
export function foldHelpText(text: string): string {
  return text
    .replaceAll(/[^ -~]/g, (character) => character.normalize('NFD').charAt(0))
    .toLowerCase()
    .replaceAll('ł', 'l')
}

/** A word without its last letters, which change with the sentence: "zamowienia", "zamowien". */
export function stemHelpWord(word: string): string {
  return word.length > 4 ? word.slice(0, Math.max(4, word.length - 2)) : word
}

/** Finds a folded word with and without hyphens: "e-mail", "email". */
export function helpWordPattern(word: string): RegExp {
  return new RegExp([...word.replaceAll('-', '')].join('[-\u2011]?'), 'g')
}

export function countMatches(text: string, pattern: RegExp): number {
  return text.match(pattern)?.length ?? 0
}
