/**
 * Puts texts into a label's placeholders: `fillText('Cześć, {name}', { '{name}': guest })`. The
 * first occurrence of each counts, and what is put in is taken literally, whatever it contains.
 */
export function fillText(label: string, texts: Record<string, string>): string {
  const places = Object.entries(texts)
    .map(([placeholder, text]) => ({ start: label.indexOf(placeholder), placeholder, text }))
    .filter(({ start }) => start >= 0)
    .sort((a, b) => b.start - a.start)
  // From the last to the first, the places still ahead stay where they were found.
  return places.reduce(
    (filled, { start, placeholder, text }) =>
      filled.slice(0, start) + text + filled.slice(start + placeholder.length),
    label,
  )
}
