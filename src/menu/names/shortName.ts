/** What is compared: the names of the other dishes on the same card. */
interface NamedDish {
  name: string
  shortName?: string | null
}

const mostWords = 2

/** A longer name belongs in part to the description. */
export const longName = 48

/** Of what may be typed as a short name. */
export const longestShortName = 60

/** What follows these words only says more about the dish, in any of the menu's languages. */
const connectors =
  /\s+(?:z|ze|w|we|na|po|oraz|i|a|à|la|with|and|in|on|de|del|di|con|mit|und|au|aux)\s/iu

/** "Krem z dyni" is "Krem" to the kitchen. */
export function deriveShortName(name: string): string {
  const whole = name.replace(/\s+/g, ' ').trim()
  const [beginning = ''] = whole.split(/\s*[,/]\s*|\s+[-–—]\s+/)
  const [core = ''] = beginning.split(connectors, 1)
  return core.split(' ').slice(0, mostWords).join(' ').trim() || whole
}

/** Whether the kitchen can tell the dish by this name from every other one. */
export function isShortNameFree(
  candidate: string,
  ownName: string,
  others: readonly NamedDish[],
): boolean {
  const wanted = plain(candidate)
  // "Burger 200" is a weight, not a name.
  if (!wanted || /\s\d+$/.test(wanted)) return false
  const isOwnName = wanted === plain(ownName)
  return others.every(({ name, shortName }) => {
    const other = plain(name)
    if (other === wanted || plain(shortName) === wanted) return false
    return isOwnName || !other.startsWith(`${wanted} `)
  })
}

function plain(text: string | null | undefined): string {
  return (text ?? '').trim().toLowerCase()
}

/** A short name for a dish that is just being named; empty where it would be taken for another. */
export function suggestShortName(
  name: string,
  items: readonly (NamedDish & { id: string })[],
  editedId?: string,
): string {
  const candidate = deriveShortName(name)
  const others = items.filter(({ id }) => id !== editedId)
  return isShortNameFree(candidate, name, others) ? candidate : ''
}

/**
 * The short name of a dish in a card that is being drafted as a whole, or null. What is given is
 * noted in the card's list of names, so that no later dish gets the same; dishes of the same name
 * may share it.
 */
export function assignPreviewShortName(
  name: string,
  proposed: string | null | undefined,
  list: NamedDish[],
): string | null {
  const candidate = proposed?.trim() || deriveShortName(name)
  const others = list.filter((one) => one.name !== name)
  if (!isShortNameFree(candidate, name, others)) return null
  const own = list.find((one) => one.name === name)
  if (own) own.shortName = candidate
  return candidate
}
