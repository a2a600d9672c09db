/*
 * Checks how two edited copies of a list are joined against the list both began with, first for
 * plain values, then for records matched by key.
 */
import { expect, test } from 'vitest'
import { joinChoices } from './joinChoices'

// After the title come before, mine, theirs and the result. Their order leads and my additions
// follow: in the first row wifi and view, then dogs.
test.each([
  ['both tick something', ['wifi'], ['wifi', 'dogs'], ['wifi', 'view'], ['wifi', 'view', 'dogs']],
  [
    'one ticks, the other unticks',
    ['wifi', 'dogs'],
    ['wifi'],
    ['wifi', 'dogs', 'view'],
    ['wifi', 'view'],
  ],
  ['both tick the same', [], ['dogs'], ['dogs'], ['dogs']],
  ['the other has unticked what nobody touched here', ['wifi'], ['wifi', 'dogs'], [], ['dogs']],
])('%s', (_, before, mine, theirs, joined) => {
  expect(joinChoices(before, mine, theirs, (choice) => choice)).toEqual(joined)
})

test('what one has changed within a choice stays beside what the other has added', () => {
  const glovo = { key: 'glovo', courier: 'theirs' }
  const wolt = { key: 'wolt', courier: 'ours' }
  const ours = { ...glovo, courier: 'ours' }
  const join = (mine: object[], theirs: object[]) =>
    joinChoices<Partial<typeof glovo>>([glovo], mine, theirs, ({ key }) => key)
  // Swapping the sides must not matter: the changed glovo replaces the untouched one, and wolt
  // stays.
  expect(join([ours], [glovo, wolt])).toEqual([ours, wolt])
  expect(join([glovo, wolt], [ours])).toEqual([ours, wolt])
})
