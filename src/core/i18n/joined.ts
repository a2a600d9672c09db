/** The parts that there are, as lines of details separate them everywhere. */
export function joined(...parts: (string | number | false | null | undefined)[]): string {
  return parts.filter(Boolean).join(' · ')
}
