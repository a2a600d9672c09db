/**
 * Puts texts into a label's placeholders: `fillText('Cześć, {name}', { '{name}': guest })`. The
 * first occurrence of each counts, and what is put in is taken literally, whatever it contains.
 */
export function fillText(label: string, texts: Record<string, string>): string {
  return Object.entries(texts).reduce(
    (text, [placeholder, value]) => text.replace(placeholder, () => value),
    label,
  )
}
