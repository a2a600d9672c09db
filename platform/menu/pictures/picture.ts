import { drinks } from './drinks.ts'
import { food } from './food.ts'
import { chanceOf } from './shapes.ts'

const tables = ['#d9c3a3', '#c9b08c', '#b9c2b4', '#c4b7c6', '#b3c0cb', '#d6b9a8']

/**
 * A picture of a dish as a data URL. The look names a drawing and its colours, as in
 * "soup #d8462b #f8ead0"; the name decides how things fell on the plate.
 */
export function drawPicture(name: string, look: string, size: number): string {
  const [drawing = '', ...colours] = look.split(' ')
  const chance = chanceOf(name)
  const table = tables[Math.floor(chance(0, tables.length))]
  const dish = (food[drawing] ?? drinks[drawing])?.(colours, chance) ?? ''
  const svg =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="${size}" height="${size}">` +
    `<rect width="100" height="100" fill="${table}"/>${dish}</svg>`
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`
}
