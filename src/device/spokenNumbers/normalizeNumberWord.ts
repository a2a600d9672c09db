/** Recognisers and people differ in accents and apostrophes: "п’ять" and "пять" are one word. */
export function normalizeNumberWord(word: string): string {
  const letters = word
    .toLowerCase()
    .replace(/['’ʼ`]/g, '')
    .replaceAll('ł', 'l')
    .replaceAll('ß', 'ss')
    .replaceAll('ı', 'i')
  return letters.normalize('NFD').replace(/\p{M}/gu, '')
}
