/*
 * Draws dishes as SVG markup from a list of colours. As in any SVG, what comes later in the text
 * lies on top, so each drawing starts with its plate or bowl and ends with the topmost details.
 * All variation comes from the chance that is passed in, and the drawings that don't take it look
 * the same for the same colours.
 */
import { circle, line, oval, path, scatter, type Chance } from './shapes.ts'

type Drawing = (colours: string[], chance: Chance) => string

/** Dishes as they look from above. */
export const food: Record<string, Drawing> = {
  // The side is shifted to the lower left and the third part to the lower right. The main piece is
  // drawn after them and may cover their edges.
  plate: ([main = '', side = '', third = ''], chance) =>
    plate() +
    scatter(11, 11, chance, (x, y) => circle(x - 13, y + 13, chance(4, 6), side)) +
    scatter(9, 10, chance, (x, y) => oval(x + 15, y + 12, 7, 3, chance(0, 180), third)) +
    oval(48, 37, 25, 14, chance(-14, 14), main) +
    line('M36 32l6 9M46 30l6 10M56 30l6 9', '#0002', 2.5),

  // The first colour is the broth, and all others are shared out among the bits in turn.
  soup: ([broth = '', ...bits], chance) =>
    circle(50, 52, 43, '#0002') +
    circle(50, 50, 42, '#fdfbf6') +
    circle(50, 50, 35, broth) +
    scatter(16, 25, chance, (x, y, i) =>
      oval(x, y, chance(2.5, 6), chance(2, 4), chance(0, 180), pick(bits, i)),
    ) +
    line('M24 38q8-14 22-17', '#fff6', 3),

  pierogi: ([dough = '', filling = ''], chance) =>
    plate() +
    scatter(6, 25, chance, (x, y) => dumpling(x, y, chance(-40, 40), dough, filling)) +
    scatter(12, 27, chance, (x, y) => circle(x, y, chance(1, 2.2), filling)),

  // The cuts come after the toppings, so they run across them.
  pizza: ([sauce = '', ...toppings], chance) =>
    circle(50, 52, 44, '#0002') +
    circle(50, 50, 43, '#d9a054') +
    circle(50, 50, 37, sauce) +
    scatter(26, 33, chance, (x, y, i) => circle(x, y, chance(2.5, 5.5), pick(toppings, i))) +
    line('M50 8v84M14 29l72 42M14 71l72-42', '#0002', 1),

  pasta: ([pasta = '', ...bits], chance) =>
    plate() +
    circle(50, 50, 30, pasta) +
    scatter(20, 23, chance, (x, y) => {
      const bend = chance(5, 12)
      // The "| 0" cuts off decimals to keep the markup short: x 48.7, y 30.2 and bend 7.9 give
      // "M48 30q7-9 9 7".
      return line(`M${x | 0} ${y | 0}q${bend | 0}-9 9 ${bend | 0}`, '#0000001f', 2.5)
    }) +
    scatter(12, 24, chance, (x, y, i) => circle(x, y, chance(2, 4), pick(bits, i))),

  // The first colour serves twice, as the ground of the bowl and as one of the leaves.
  salad: (leaves, chance) =>
    circle(50, 52, 43, '#0002') +
    circle(50, 50, 42, '#f3ede0') +
    circle(50, 50, 35, leaves[0] ?? '') +
    scatter(34, 31, chance, (x, y, i) =>
      oval(x, y, chance(5, 9), chance(3, 5), chance(0, 180), pick(leaves, i)),
    ),

  // Shown from the side, built from the bottom bun upwards. The seeds alternate between the
  // heights 32 and 24.
  burger: ([first = '', second = '', patty = '']) =>
    oval(50, 88, 40, 5, 0, '#0002') +
    path('M14 74h72q0 14-12 14H26q-12 0-12-14z', '#d99a4e') +
    path('M12 64q0-6 6-6h64q6 0 6 6v5q0 5-6 5H18q-6 0-6-5z', patty) +
    path('M12 54h76l-9 9-9-6-10 8-10-7-10 6-10-7-9 5z', first) +
    path('M14 47h72v7H14z', second) +
    path('M14 47q0-33 36-33t36 33z', '#e0a458') +
    [30, 42, 55, 68].map((x, i) => oval(x, i % 2 ? 24 : 32, 3, 1.6, 20, '#fbeecb')).join(''),

  cake: ([body = '', layer = '', top = '']) =>
    plate() +
    path('M22 66l52-20v17L22 78z', body) +
    path('M22 70l52-18v4L22 74z', layer) +
    path('M22 66q10-26 40-32 10 4 12 12z', top) +
    circle(60, 40, 5, layer),

  scoops: ([left = '', right = '', top = '']) =>
    circle(38, 42, 17, left) +
    circle(62, 42, 17, right) +
    circle(50, 28, 16, top) +
    path('M16 50h68q-4 32-34 32T16 50z', '#f4f8fa') +
    path('M38 84h24l4 8H34z', '#dfe8ec'),

  sticks: ([light = '', dark = ''], chance) =>
    plate() +
    scatter(24, 22, chance, (x, y, i) => {
      // Turns around the same point that the rectangle below is centred on, so a stick spins in
      // place.
      const turned = `transform="rotate(${chance(0, 180) | 0} ${x | 0} ${y | 0})"`
      // Half the width of 26 and about half the height of 5 are taken off, since a rectangle is
      // placed by its corner.
      const at = `x="${(x - 13) | 0}" y="${(y - 2) | 0}"`
      // Indexes 0, 3, 6 and so on are dark, one in three.
      return `<rect ${at} width="26" height="5" rx="1" fill="${i % 3 ? light : dark}" ${turned}/>`
    }),
}

/**
 * The shadow lies two units lower and goes first, so only its lower edge shows.
 */
function plate(): string {
  const rim = ' stroke="#e6dfd2" stroke-width="1.5"'
  return (
    circle(50, 52, 44, '#0002') + circle(50, 50, 43, '#fffdf8') + circle(50, 50, 33, '#fffdf8', rim)
  )
}

function dumpling(x: number, y: number, turn: number, dough: string, filling: string): string {
  // SVG applies the rightmost step first: the shape is turned around its own origin and then
  // moved. Swapped, it would swing around the corner of the picture.
  const placed = ` transform="translate(${x | 0} ${y | 0}) rotate(${turn | 0})"`
  // Both paths take the same placement, so the filling follows the dough.
  return (
    path('M-14 6q0-17 14-17T14 6z', dough, `${placed} stroke="#0003"`) +
    path('M-8 2q0-8 8-8t8 8z', filling, `${placed} opacity=".35"`)
  )
}

function pick(colours: string[], index: number): string {
  // Starts over when the colours run out: with three of them, index 4 gives the second. An empty
  // list has no remainder to look up and ends in white.
  return colours[index % colours.length] ?? '#fff'
}
