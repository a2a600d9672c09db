/*
 * Turns recipe text into ingredient ids and quantities.
 */
import type { RecipeLineInput } from '../../../src/recipes/records.ts'
import { idOf } from '../../seed/idOf.ts'

/** Reads "Cebula 40, Masło 15". */
export function readLines(text: string): RecipeLineInput[] {
  return text.split(', ').map((line) => {
    // Names may hold spaces, so the last one marks the quantity: "Filet z łososia 180" gives 180.
    const blank = line.lastIndexOf(' ')
    return { ingredientId: idOf(line.slice(0, blank)), quantity: Number(line.slice(blank + 1)) }
  })
}
