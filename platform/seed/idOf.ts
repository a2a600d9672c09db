/** A readable id: "Pierogi z kaczką" is "pierogi-z-kaczka". */
export function idOf(...names: string[]): string {
  return names
    .join(' ')
    .toLowerCase()
    .replaceAll('ł', 'l')
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
}

/** A stock card's id, which must not be taken for that of the ingredient or dish it is named as. */
export function cardIdOf(name: string): string {
  return idOf('towar', name)
}
