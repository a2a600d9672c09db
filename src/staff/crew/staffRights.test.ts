/*
 * Checks the rules for what an owner may do with a member of staff as plain functions, without a
 * page. Each row changes a few fields of one ordinary waiter, so the result can be put down to
 * those fields.
 */
import { expect, test } from 'vitest'
import type { StaffMember } from '../records'
import { actsFor, buysAnytime, trainsOnly } from './staffRights'

const waiter: StaffMember = {
  userId: 'kasia',
  membershipId: 'm1',
  email: 'kasia@demo.pl',
  firstName: 'Kasia',
  inviteName: '',
  role: 'waiter',
  status: 'active',
  isPrimary: false,
  trainingOnly: false,
  trainingRole: null,
  canOpenVenue: false,
  buysAnytime: false,
  workFrom: null,
  workUntil: null,
}
/**
 * The one who looks at the list. A row with the same userId stands for the founder looking at
 * herself.
 */
const founder = { userId: 'olga', role: 'owner', isFounder: true } as const

// The acts are joined into one text, so their order is checked as well as their presence.
test.each<[string, Partial<StaffMember>, string]>([
  ['a colleague', {}, 'card locate logout password block remove'],
  ['somebody blocked', { status: 'blocked' }, 'card unblock remove'],
  ['somebody in training', { status: 'training', trainingOnly: true }, 'card remove'],
  ['somebody invited', { status: 'pending', userId: undefined }, 'card remove'],
  ['another owner', { role: 'owner' }, 'locate logout password founder block remove'],
  ['the founder herself', { userId: 'olga', role: 'owner', isPrimary: true }, 'locate'],
])('the founder can do with %s', (_who, person, acts) => {
  expect(actsFor({ ...waiter, ...person }, founder).join(' ')).toBe(acts)
})

// Differs from the row "another owner" only in who is looking.
test('an owner who isn’t the first can’t give the venue away', () => {
  const other = { ...founder, userId: 'marek', isFounder: false }
  expect(actsFor({ ...waiter, role: 'owner' }, other)).not.toContain('founder')
})

// Fixed means that the switch can't be moved. Owners and supply have it on though the stored field
// is false; a courier's follows the field.
test.each<[Partial<StaffMember>, boolean, boolean]>([
  [{}, false, false],
  [{ role: 'owner' }, true, true],
  [{ role: 'supply' }, true, true],
  [{ role: 'courier', buysAnytime: true }, true, true],
  [{ role: 'courier' }, false, true],
])('for %j, buying at any time is on: %s, fixed: %s', (person, on, fixed) => {
  expect(buysAnytime({ ...waiter, ...person })).toEqual({ on, fixed })
})

// Only whether it is fixed is checked here, not whether it is on.
test.each<[Partial<StaffMember>, boolean]>([
  [{}, false],
  [{ isPrimary: true }, true],
  [{ userId: 'olga' }, true],
  [{ status: 'blocked' }, true],
  [{ role: 'courier' }, true],
])('for %j, training only is fixed: %s', (person, fixed) => {
  expect(trainsOnly({ ...waiter, ...person }, founder).fixed).toBe(fixed)
})
