/*
 * Begins three loads, lets the second answer first, and expects only the overtaken first to be
 * turned away.
 */
import { expect, test } from 'vitest'
import { answerOrder } from './answerOrder'

test('an answer that comes after a newer one is not shown', () => {
  const beginLoad = answerOrder()
  const [first, second, third] = [beginLoad(), beginLoad(), beginLoad()]
  expect([second(), first(), third()]).toEqual([true, false, true])
})
