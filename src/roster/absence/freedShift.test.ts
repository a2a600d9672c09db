/*
 * Checks which shift is offered to a substitute, given the freed ids and the shifts in the reply.
 */
import { expect, test } from 'vitest'
import { planned } from '../../../tests/rules/schedule'
import { freedShift } from './freedShift'

const day = '2027-01-05'
const begun = planned('begun', { started: true })
const rest = planned('rest')
const left = planned('left', { userId: null, formerUserId: 'kasia' })

// In the first case "begun" has started and "left" leads the list, yet "rest" wins because freed
// ids come first.
test.each([
  ['the first that lies ahead', ['begun', 'rest', 'left'], [left, rest, begun], 'rest'],
  ['none that has begun', ['begun'], [begun], undefined],
  ['none at all', [], [rest], undefined],
  ['the one that a colleague has freed a moment ago', [], [rest, left], 'left'],
])('a substitute is sought for %s', (_, freed, shifts, expected) => {
  expect(freedShift({ freed, shifts }, { userId: 'kasia', day })?.id).toBe(expected)
})
