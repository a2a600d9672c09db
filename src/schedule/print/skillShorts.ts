/** The shortest beginnings that tell these words apart: "Kuc" and "Kur", but "B". */
export function shortForms(words: readonly string[]): string[] {
  return words.map((word) => {
    const others = words.filter((other) => other !== word)
    const isShared = (start: string) =>
      others.some((other) => other.toLocaleLowerCase().startsWith(start.toLocaleLowerCase()))
    let length = 1
    while (length < word.length && isShared(word.slice(0, length))) length++
    return word.slice(0, length)
  })
}
