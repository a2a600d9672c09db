/*
 * Loads 1, 2 and 3 answer as 2, 1, 3: once 2 is shown, 1 is refused.
 */
import { expect, test } from 'vitest'
import { dropLateAnswers } from './dropLateAnswers'

test('an answer that comes after a newer one is not shown', () => {
  const beginLoad = dropLateAnswers()
  const [first, second, third] = [beginLoad(), beginLoad(), beginLoad()]
  expect([second(), first(), third()]).toEqual([true, false, true])
})
