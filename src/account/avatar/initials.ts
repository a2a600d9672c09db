/** First letters of the first and the last word: "Anna Maria Nowak" is AN. */
export function initialsOf(name: string): string {
  const words = name.trim().split(/\s+/)
  const letters = [words[0], words.length > 1 ? words.at(-1) : '']
  return (
    letters
      .map((word) => Array.from(word ?? '')[0] ?? '')
      .join('')
      .toUpperCase() || '?'
  )
}

/** A colour that stays with the person, on every device. */
export function personColor(idOrName: string): string {
  let hue = 0
  for (let at = 0; at < idOrName.length; at++) hue = (hue * 31 + idOrName.charCodeAt(at)) % 360
  return `hsl(${hue} 45% 42%)`
}
