/*
 * Checks how places, roles and candidates are worked out for the day's crew. Patches are compared
 * whole, so an extra or missing field fails a case. The last test puts one crew through the
 * candidate lists, where each person is there for a different reason to be let in, left out or put
 * last.
 */
import { expect, test } from 'vitest'
import type { RosterMember, RosterPatch, RosterPost } from '../records'
import {
  isPatched,
  leavePatch,
  leadCandidates,
  postPatch,
  rosterCandidates,
  type Place,
  type PlaceSkill,
} from './crewRules'

/**
 * The userId follows the first name, so people named differently also differ by id.
 */
const member = (more: Partial<RosterMember> = {}): RosterMember => ({
  userId: more.firstName ?? 'x',
  firstName: 'x',
  hasPhoto: false,
  role: 'waiter',
  tempRole: null,
  status: 'present',
  isPrimary: false,
  noShow: false,
  coversSupply: false,
  posts: [],
  plannedStart: '',
  plannedEnd: '',
  hoursWarnings: [],
  schedule: { shifts: [], away: null },
  ...more,
})
const bar: Place = { kind: 'station', id: 'bar' }
const hall: Place = { kind: 'room', id: 'hall' }
const atBar: RosterPost = { kind: 'station', stationId: 'bar' }
const inHall: RosterPost = { kind: 'rooms', roomIds: ['hall'] }

/**
 * A patch carries the full set of places, empty ones included; the cases spread this first and
 * then override what remains.
 */
const nowhere = { assignedStationIds: [], assignedRoomIds: [], coversAllRooms: false }

test.each<[string, Partial<RosterMember>, Place, PlaceSkill, RosterPatch]>([
  [
    'a cook tends the bar',
    { role: 'kitchen' },
    bar,
    'bar',
    { ...nowhere, assignedStationIds: ['bar'], tempRole: 'bar' },
  ],
  [
    'a bartender is one anyway',
    { role: 'bar', tempRole: 'waiter' },
    bar,
    'bar',
    { ...nowhere, assignedStationIds: ['bar'], clearTempRole: true },
  ],
  [
    'a manager stays one',
    { role: 'manager' },
    bar,
    'bar',
    { ...nowhere, assignedStationIds: ['bar'] },
  ],
  [
    'a second place keeps the first',
    { posts: [{ kind: 'allrooms' }, atBar, atBar] },
    hall,
    'waiter',
    {
      assignedStationIds: ['bar', 'bar'],
      assignedRoomIds: ['hall'],
      coversAllRooms: true,
      clearTempRole: true,
    },
  ],
])('%s', (_, more, place, skill, patch) => {
  // In the last case just the room list gains a place. The station list passes through untouched,
  // so its repeated "bar" stays; duplicates are removed solely from the list being added to.
  expect(postPatch(member(more), place, skill)).toEqual({ status: 'present', ...patch })
})

test.each<[string, RosterPost[], Place, RosterPatch]>([
  ['the last place', [atBar], bar, { clearWorkplace: true }],
  [
    'one of two',
    [atBar, inHall],
    bar,
    { status: 'present', ...nowhere, assignedRoomIds: ['hall'] },
  ],
  [
    'all rooms at once',
    [atBar, { kind: 'allrooms' }],
    { kind: 'allrooms' },
    { status: 'present', ...nowhere, assignedStationIds: ['bar'] },
  ],
])('taken from %s', (_, posts, place, patch) => {
  // Taking the bar from somebody with nothing else leaves both lists empty, and the patch shrinks
  // to clearWorkplace without a status. With the hall left, the remaining places are sent instead.
  expect(leavePatch(member({ posts }), place)).toEqual(patch)
})

test.each<[string, Partial<RosterMember>, RosterPatch, boolean]>([
  ['on a break', { status: 'break' }, { status: 'break' }, true],
  ['still here', {}, { status: 'break' }, false],
  ['at the bar', { posts: [atBar] }, { ...nowhere, assignedStationIds: ['bar'] }, true],
  ['still in a room', { posts: [inHall] }, { ...nowhere, assignedStationIds: ['bar'] }, false],
  ['nowhere', {}, { clearWorkplace: true }, true],
  ['still at the bar', { posts: [atBar] }, { clearWorkplace: true }, false],
  ['still leads', { tempRole: 'manager' }, { clearTempRole: true }, false],
])('somebody who is %s', (_, now, patch, isDone) => {
  // Places that a patch doesn't mention default to the member's own, so a patch for a break is
  // judged by the status alone.
  expect(isPatched(member(now), patch)).toBe(isDone)
})

const names = (people: RosterMember[]) => people.map(({ firstName }) => firstName)

test('who can be sent to the bar, and who leads for a day', () => {
  // This is an absence in the schedule, separate from the status "away" that Adam has below.
  const away: RosterMember['schedule'] = { shifts: [], away: 'sick' }
  const crew = [
    member({ firstName: 'Olga', role: 'owner' }),
    member({ firstName: 'Basia', role: 'bar', skills: ['bar'], schedule: away }),
    member({ firstName: 'Ewa', skills: ['waiter', 'bar'] }),
    member({ firstName: 'Jan', role: 'bar', skills: [] }),
    member({ firstName: 'Adam', role: 'bar', status: 'away' }),
    member({ firstName: 'Kasia', posts: [{ kind: 'allrooms' }] }),
    member({ firstName: 'Piotr', posts: [atBar] }),
    member({ firstName: 'Kuba', role: 'courier' }),
  ]
  // A manager can't send Olga, who is an owner. Kasia already covers all rooms and Piotr is at the
  // bar, so neither is free.
  const { matching, others } = rosterCandidates(crew, 'manager', bar, 'bar')
  // Ewa fits by her skills despite her role. Basia comes last for her absence in the schedule;
  // Adam's status doesn't move him back.
  expect(names(matching)).toEqual(['Ewa', 'Adam', 'Basia'])
  // Jan's empty skill list outweighs his role "bar"; Kuba has no list, so his role decides.
  expect(names(others)).toEqual(['Jan', 'Kuba'])
  expect(names(rosterCandidates(crew, 'owner', bar, 'bar').others)).toContain('Olga')
  // Olga leads already, Basia is sick, Adam is away without shifts and Kuba is a courier. Having a
  // place, as Kasia and Piotr do, is no obstacle.
  expect(names(leadCandidates(crew))).toEqual(['Ewa', 'Jan', 'Kasia', 'Piotr'])
})
