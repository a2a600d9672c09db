/*
 * Runs splitName over a name that fits, two that are cut at a preposition and at a bracket, and a
 * long one without a break.
 */
import { expect, test } from 'vitest'
import { splitName } from './splitName.ts'

test.each([
  ['Pierogi ruskie z cebulką', 'Pierogi ruskie z cebulką', ''],
  [
    'Pizza góralska z oscypkiem, boczkiem i żurawiną na cienkim cieście',
    'Pizza góralska',
    'z oscypkiem, boczkiem i żurawiną na cienkim cieście',
  ],
  [
    'Deska serów dojrzewających (oscypek, gorgonzola, kozi ser, cheddar)',
    'Deska serów dojrzewających',
    'oscypek, gorgonzola, kozi ser, cheddar',
  ],
  ['Staropolskiebardzodługiedaniebezżadnegoodstępuwnazwie', undefined, ''],
])('%s', (name, head = name, tail) => {
  // An undefined head in the table stands for the name itself, through the parameter's default.
  expect(splitName(name)).toEqual({ changed: tail !== '', name: head, tail })
})
