/*
 * Pins the buttons that each kind of message gets, by label and closing text, and the page that a
 * schedule message opens.
 */
import { expect, test } from 'vitest'
import { actionButtons } from './actionButtons'

test.each([
  ['offer', 'swap', ['MSG_ACT_NO', 'MSG_ACT_AGREE: MSG_ACT_TO_MANAGER']],
  ['offer', 'cover', ['ME_DECLINE', 'ME_TAKE: ME_TAKEN_OK']],
  ['offer', undefined, ['ME_DECLINE', 'ME_TAKE: MSG_ACT_TO_MANAGER']],
  ['late', null, ['MSG_ACT_NOT_COMING', 'MSG_ACT_ARRIVED: WD_ARRIVED_OK']],
  ['late', '600100200', ['MSG_ACT_NOT_COMING', 'MSG_ACT_CALL', 'MSG_ACT_ARRIVED: WD_ARRIVED_OK']],
  ['birthday', undefined, []],
])('a message about "%s" (%s) is answered by %j', (kind, sub, answers) => {
  const buttons = actionButtons({ kind, id: 'x', sub })
  // A missing done is filtered out before the join, so a button without one shows its label alone:
  // ME_DECLINE, but "ME_TAKE: ME_TAKEN_OK".
  expect(buttons.map(({ label, done }) => [label, done].filter(Boolean).join(': '))).toEqual(
    answers,
  )
})

test.each([
  ['2027-01-08', '/schedule?day=2027-01-08'],
  ['week-2', '/schedule'],
])('the schedule opens on %s only if that is a day', (id, page) => {
  expect(actionButtons({ kind: 'sched', id })).toMatchObject([{ go: page }])
})
