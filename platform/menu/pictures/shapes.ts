/** Pieces of SVG, drawn in a square of 100 by 100. */

export function circle(x: number, y: number, radius: number, fill: string, more = ''): string {
  return `<circle cx="${n(x)}" cy="${n(y)}" r="${n(radius)}" fill="${fill}"${more}/>`
}

export function oval(x: number, y: number, rx: number, ry: number, turn: number, fill: string) {
  const turned = `transform="rotate(${n(turn)} ${n(x)} ${n(y)})"`
  return `<ellipse cx="${n(x)}" cy="${n(y)}" rx="${n(rx)}" ry="${n(ry)}" fill="${fill}" ${turned}/>`
}

export function path(outline: string, fill: string, more = ''): string {
  return `<path d="${outline}" fill="${fill}"${more}/>`
}

export function line(outline: string, colour: string, width: number): string {
  return path(outline, 'none', ` stroke="${colour}" stroke-width="${width}" stroke-linecap="round"`)
}

const n = (value: number) => Math.round(value * 10) / 10

/** A chance that falls the same way for the same dish each time. */
export type Chance = (from: number, to: number) => number

export function chanceOf(name: string): Chance {
  let state = [...name].reduce((sum, letter) => (sum * 31 + (letter.codePointAt(0) ?? 0)) | 0, 7)
  return (from, to) => {
    state = Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) + 0x9e3779b9
    return from + (((state >>> 8) % 10_000) / 10_000) * (to - from)
  }
}

/** Draws something at places scattered over a round plate. */
export function scatter(
  count: number,
  radius: number,
  chance: Chance,
  draw: (x: number, y: number, index: number) => string,
): string {
  return Array.from({ length: count }, (_, index) => {
    // The golden angle keeps neighbours apart; the chance makes it look like a cook's hand.
    const angle = index * 2.4 + chance(0, 0.7)
    const distance = radius * Math.sqrt((index + 0.6) / count)
    return draw(50 + distance * Math.cos(angle), 50 + distance * Math.sin(angle), index)
  }).join('')
}
