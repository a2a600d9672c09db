/** As people type in a hurry: without the accents and tails of any letter, so that "jalapeno" finds Jalapeño. */
export function foldLetters(text: string): string {
  return text.toLowerCase().replaceAll('ł', 'l').normalize('NFD').replace(/\p{M}/gu, '')
}
