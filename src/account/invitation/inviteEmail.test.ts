/*
 * Compares pairs of addresses in both directions of the rule: case, outer spaces and a tag after
 * "+" don't matter, dots matter outside one mail service, and nothing matches an empty address.
 */
import { expect, test } from 'vitest'
import { sameInviteEmail } from './inviteEmail'

test.each([
  ['anna@demo.pl', ' Anna@Demo.PL ', true],
  ['anna@demo.pl', 'anna+praca@demo.pl', true],
  ['Anna.Nowak+bar@GoogleMail.com', 'annanowak@gmail.com', true],
  ['anna.nowak@demo.pl', 'annanowak@demo.pl', false],
  ['+anna@demo.pl', '@demo.pl', false],
  ['+anna@demo.pl', '+anna+bar@demo.pl', true],
  ['anna', 'ANNA', true],
  ['', '', false],
  [null, 'anna@demo.pl', false],
])('%j and %j are the same mailbox: %s', (one, other, same) => {
  expect(sameInviteEmail(one, other)).toBe(same)
})
