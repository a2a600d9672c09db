/*
 * Draws drinks as SVG markup by joining shapes into one text, where a later shape covers the
 * earlier ones. Colours are told apart by their position in the list alone, so their order has to
 * fit the drawing that is chosen.
 */
import { circle, line, oval, path } from './shapes.ts'

type Drawing = (colours: string[]) => string

/** Drinks as they look from the side; a cup from above. */
export const drinks: Record<string, Drawing> = {
  // The accent falls back to the drink's colour, and the leaves are drawn only if there is a third
  // one.
  tall: ([drink = '', accent = drink, leaf]) =>
    path('M30 12h40l-5 78H35z', glass) +
    path('M31.5 26h37l-4 61H35.5z', drink) +
    path('M38 34l11-3 3 11-11 3zM50 52l10 3-3 10-10-3z', '#fff7') +
    circle(68, 18, 10, accent) +
    circle(68, 18, 7, '#fff8') +
    (leaf ? oval(40, 20, 9, 4, -35, leaf) + oval(48, 17, 8, 4, 15, leaf) : ''),

  cup: ([drink = '', foam = '']) =>
    circle(50, 52, 43, '#0002') +
    circle(50, 50, 42, '#fffdf8') +
    path('M78 44h14q6 6 0 12H78z', '#ece5d8') +
    circle(50, 50, 30, '#e6dfd2') +
    circle(50, 50, 26, drink) +
    path('M50 64q-18-12-11-21 6-6 11 2 5-8 11-2 7 9-11 21z', foam),

  // The foam comes last so that it hides the straight upper edge of the beer.
  beer: ([drink = '', foam = '']) =>
    path('M66 36h14q8 0 8 8v20q0 8-8 8H66v-7h11q4 0 4-4V47q0-4-4-4H66z', glass) +
    path('M24 24h46v62q0 5-5 5H29q-5 0-5-5z', drink) +
    line('M35 40v40M47 40v40M59 40v40', '#fff4', 4) +
    path(
      'M20 30q-4-12 9-13 6-9 17-5 12-5 17 5 12 1 8 13-6 6-12 2-7 6-14 0-8 6-13 0-7 4-12-2z',
      foam,
    ),

  // Without a second colour the garnish is left out.
  wine: ([drink = '', garnish]) =>
    path('M28 10h44q6 42-18 46v28h14v6H32v-6h14V56Q22 52 28 10z', glass) +
    path('M28.5 26h43q1 25-21.5 27Q27.5 51 28.5 26z', drink) +
    (garnish ? circle(66, 20, 9, garnish) + circle(66, 20, 6, '#fff6') : ''),

  coupe: ([drink = '', garnish = '']) =>
    path('M16 20h68q-4 32-30 34v32h14v5H32v-5h14V54Q20 52 16 20z', glass) +
    path('M19 28h62Q74 50 50 50T19 28z', drink) +
    circle(58, 30, 6, garnish),

  shot: ([drink = '']) =>
    path('M32 26h36l-5 62H37z', glass) + path('M33.5 42h33l-3 38H36.5z', drink),
}

/**
 * Declared below the table, which works because the drawings read it only when they are called.
 * The last two digits are the opacity: 8c is 140 of 255, about 55 percent.
 */
const glass = '#ffffff8c'
