/** The parts that there are, as lines of details separate them everywhere. */
export function joined(...parts: (string | number | false | null | undefined)[]): string {
  return parts.filter(Boolean).join(' · ')
}

/** A telephone number is read and dialled whole: it goes to the next line rather than break. */
export function unbroken(text: string | null | undefined): string {
  return (text ?? '').replaceAll(' ', '\u00a0')
}
