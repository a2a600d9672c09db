/*
 * Runs inviteTokenOf over a table of texts: the own host must match with its port, the staff host
 * matches on any port, and text that is no URL, such as 5901234123457, gives null.
 */
import { expect, test } from 'vitest'
import { inviteTokenOf } from './inviteLink'

test.each([
  ['https://app.local:8080/invite?token=abc', 'abc'],
  [' https://app.local:8080/invite/?token=abc ', 'abc'],
  ['https://staff.example/invite?token=abc', 'abc'],
  ['https://staff.example:444/invite?token=abc', 'abc'],
  ['https://elsewhere.example/invite?token=abc', null],
  ['https://app.local:9/invite?token=abc', null],
  ['https://app.local:8080/invite', null],
  ['https://app.local:8080/invite/more?token=abc', null],
  ['5901234123457', null],
])('%s is an invitation with the token %s', (code, token) => {
  expect(inviteTokenOf(code, 'app.local:8080', 'staff.example')).toBe(token)
})
