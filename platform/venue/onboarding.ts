/*
 * Works out how far a venue is from its first guest. A table of steps says, for each one, who
 * takes it, what blocks it and how to tell that it is done, mostly by looking at the venue's real
 * data and otherwise by a mark that the owner sets. onboardingOf evaluates the table anew on each
 * request, and openVenue relies on the same result to decide whether the venue may open. Marks and
 * reopened steps are kept per venue, and a reopened step counts as not done whatever the data
 * says.
 */
import type { VenueRole } from '../../src/core/session/roles.ts'
import { markedSteps, type OnboardingState } from '../../src/venue/start/records.ts'
import { floorOf } from '../floor/plan.ts'
import { allItems } from '../menu/menu.ts'
import { dishRecipesOf } from '../recipes/recipes.ts'
import { Refusal, staff, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf } from '../server/inputs.ts'
import { stateOf, type Venue, type World } from '../server/world.ts'
import { crewOf } from '../staff/crew.ts'
import { countsOf } from '../stock/counting/counts.ts'
import { changeChannels, channelsOf } from './channels.ts'
import { answersOf } from './guestInfo.ts'
import { openingHoursOf } from './openingHours.ts'
import { payoutsOf } from './payouts.ts'
import { owners } from './rights.ts'
import { holdsKey } from './workingDay.ts'

type Mark = (typeof markedSteps)[number]

/** What the venue has, as far as its opening is concerned. */
interface Progress {
  /**
   * For steps whose completion can't be read from the venue's data, such as having looked through
   * the basics.
   */
  isMarked(mark: Mark): boolean
  venue: Venue
  crew: ReturnType<typeof crewOf>
}

interface Step {
  labelKey: string
  phase: number
  roles: VenueRole[]
  /**
   * Left out for optional steps. It is a function because a step can be required in one venue and
   * not in another.
   */
  required?(venue: Venue): boolean
  /**
   * Steps that must be done before this one can be suggested as next. Those in bestAfter are only
   * reported and hold nothing back.
   */
  blockedBy?: string[]
  bestAfter?: string[]
  isDone(progress: Progress): boolean
  count?(progress: Progress): number
}

const always = () => true
/**
 * A recipe without lines counts the same as no recipe at all.
 */
const withoutRecipe = (venue: Venue) =>
  allItems(venue).filter(({ id }) => !dishRecipesOf(venue).get(id)?.lines.length)
/**
 * Answers of nothing but spaces don't count, so they can't complete the guestInfo step.
 */
const filledAnswers = (venue: Venue) => answersOf(venue).filter(({ answer }) => answer.trim())

/** From an empty venue to the first guest, in the order in which it is best done. */
const steps: Record<string, Step> = {
  channels: {
    labelKey: 'SETUP_NEXT_CHANNELS',
    phase: 0,
    roles: ['owner'],
    required: always,
    isDone: ({ isMarked }) => isMarked('channels'),
  },
  basics: {
    labelKey: 'SETUP_TITLE',
    phase: 1,
    roles: ['owner'],
    required: always,
    isDone: ({ isMarked }) => isMarked('basics'),
  },
  hours: {
    labelKey: 'SETUP_NEXT_HOURS',
    phase: 1,
    roles: ['owner'],
    required: always,
    isDone: ({ venue }) => openingHoursOf(venue).weekly.length > 0,
  },
  rules: {
    labelKey: 'SETUP_NEXT_RES',
    phase: 1,
    roles: ['owner'],
    blockedBy: ['channels'],
    isDone: ({ isMarked }) => isMarked('rules'),
  },
  guestInfo: {
    labelKey: 'SETUP_NEXT_GUEST_INFO',
    phase: 1,
    roles: ['owner'],
    bestAfter: ['basics'],
    isDone: ({ venue }) => filledAnswers(venue).length > 0,
    count: ({ venue }) => filledAnswers(venue).length,
  },
  staff: {
    labelKey: 'SETUP_NEXT_STAFF',
    phase: 2,
    roles: ['owner'],
    // A second person in the crew completes the step; an owner who works alone can mark it
    // instead.
    isDone: ({ isMarked, crew }) => isMarked('staff') || crew.length > 1,
    count: ({ crew }) => crew.length,
  },
  opener: {
    labelKey: 'SETUP_NEXT_OPENER',
    phase: 2,
    roles: ['owner'],
    blockedBy: ['staff'],
    // The mark is called "openers" while the step's key is "opener"; the function mark translates
    // between them.
    isDone: ({ isMarked }) => isMarked('openers'),
    count: ({ crew }) => crew.filter(({ membership }) => holdsKey(membership)).length,
  },
  structure: {
    labelKey: 'SETUP_NEXT_STRUCTURE',
    phase: 3,
    roles: ['owner'],
    required: always,
    isDone: ({ venue }) => floorOf(venue).rooms.length > 0,
  },
  floor: {
    labelKey: 'SETUP_NEXT_FLOOR',
    phase: 3,
    roles: ['owner', 'manager'],
    // Tables are needed only where guests are served at them; elsewhere the step stays in the list
    // as optional.
    required: (venue) => channelsOf(venue).tableServiceEnabled,
    blockedBy: ['structure'],
    isDone: ({ venue }) => floorOf(venue).tables.length > 0,
    count: ({ venue }) => floorOf(venue).tables.length,
  },
  menu: {
    labelKey: 'SETUP_NEXT_MENU',
    phase: 4,
    roles: ['owner'],
    required: always,
    isDone: ({ venue }) => allItems(venue).length > 0,
    count: ({ venue }) => allItems(venue).length,
  },
  routing: {
    labelKey: 'SETUP_NEXT_ROUTING',
    phase: 4,
    roles: ['owner', 'kitchen', 'bar'],
    required: always,
    blockedBy: ['menu', 'structure'],
    // The length is checked first because every() is true for an empty menu, which would otherwise
    // pass as fully routed.
    isDone: ({ venue }) =>
      allItems(venue).length > 0 && allItems(venue).every(({ prepStationId }) => prepStationId),
  },
  stock: {
    labelKey: 'SETUP_NEXT_STOCK',
    phase: 5,
    roles: ['kitchen', 'bar'],
    blockedBy: ['menu'],
    isDone: ({ venue }) => allItems(venue).length > 0 && withoutRecipe(venue).length === 0,
    // Counts the dishes still to be done, unlike the counts of the other steps, which tell what is
    // already there.
    count: ({ venue }) => withoutRecipe(venue).length,
  },
  fiscal: {
    labelKey: 'SETUP_NEXT_FISCAL',
    phase: 7,
    roles: ['owner'],
    bestAfter: ['basics'],
    isDone: ({ venue }) => channelsOf(venue).drawerAvailable,
  },
  payouts: {
    labelKey: 'SETUP_NEXT_PAYOUTS',
    phase: 7,
    roles: ['owner'],
    bestAfter: ['basics'],
    isDone: ({ venue }) => payoutsOf(venue).chargesEnabled,
  },
  goods: {
    labelKey: 'SETUP_NEXT_GOODS',
    phase: 8,
    roles: ['supply', 'manager'],
    blockedBy: ['stock'],
    isDone: ({ venue }) => countsOf(venue).some(({ status }) => status === 'finalized'),
  },
}

/**
 * A new venue begins with no marks; any other has them all from the start.
 */
const marksOf = stateOf((venue: Venue) => new Set<Mark>(venue.isNew ? [] : markedSteps))

/** Steps that a trial has taken back, whatever the venue has. */
const reopenedOf = stateOf((_venue: Venue) => new Set<string>())

/** The owner still has these steps to take. */
export function reopenSetup(venue: Venue, missing: readonly string[]) {
  // The keys are checked against the table's own, since a key that matches no step would hold
  // nothing back.
  for (const key of missing) reopenedOf(venue).add(choiceOf(key, Object.keys(steps)))
  // Has to be cleared here, because onboardingOf only ever sets this flag to true.
  changeChannels(venue, { onboardingDone: false })
}

/**
 * Builds the whole reply in two passes: first the set of finished steps, then the list, whose
 * blockedBy and bestAfter name only those prerequisites that aren't finished yet.
 */
function onboardingOf(world: World, venue: Venue): OnboardingState {
  const marks = marksOf(venue)
  const crew = crewOf(world, venue)
  const progress: Progress = { venue, crew, isMarked: (mark) => marks.has(mark) }
  const entries = Object.entries(steps)
  // Must be complete before the list is built, since a step can be blocked by another one anywhere
  // in the table.
  const done = new Set(
    entries
      .filter(([key, step]) => !reopenedOf(venue).has(key) && step.isDone(progress))
      .map(([key]) => key),
  )
  const isOpen = (key: string) => !done.has(key)
  const list = entries.map(([key, step]) => ({
    key,
    labelKey: step.labelKey,
    done: done.has(key),
    required: step.required?.(venue) ?? false,
    roles: step.roles,
    blockedBy: (step.blockedBy ?? []).filter(isOpen),
    bestAfter: (step.bestAfter ?? []).filter(isOpen),
    phase: step.phase,
    ...(step.count && { count: step.count(progress) }),
  }))

  const left = list.filter((step) => !step.done)
  const requiredLeft = left.filter(({ required }) => required)
  // Required steps go first, then all that are left, each in table order. With menu and structure
  // both open, routing is passed over and structure is suggested. The result is undefined when
  // nothing is left or all that is left is blocked.
  const next = [...requiredLeft, ...left].find(({ blockedBy }) => !blockedBy.length)
  const minimumDone = requiredLeft.length === 0
  const isActive = venue.hasOpened
  // A read that also writes: the first look after opening with no step left ends the onboarding.
  // It has to come before the reply, which reads the flag back.
  if (isActive && !left.length) changeChannels(venue, { onboardingDone: true })
  return {
    steps: list,
    nextKey: next?.key ?? null,
    requiredLeft: requiredLeft.length,
    minimumDone,
    canOpen: minimumDone && !isActive,
    isActive,
    trainingReady: done.has('menu') && done.has('floor'),
    onboardingDone: channelsOf(venue).onboardingDone,
    basicsDone: done.has('basics'),
  }
}

function mark({ venue, body }: StaffCall<{ step?: unknown }>) {
  const step = choiceOf(body.step, markedSteps)
  marksOf(venue).add(step)
  // Marking also lifts a reopening; otherwise the step would stay undone in spite of its mark.
  // Reopened steps are stored by step key, hence the translation from "openers".
  reopenedOf(venue).delete(step === 'openers' ? 'opener' : step)
}

function openVenue({ world, venue, publish }: StaffCall) {
  // canOpen is also false once the venue has opened, so a second call gets the same 409.
  if (!onboardingOf(world, venue).canOpen) throw new Refusal(409, 'START_MIN_LEFT')
  venue.hasOpened = true
  publish('presence.changed')
}

export const onboardingEndpoints: Endpoint[] = [
  staff('GET', '/venue/onboarding', ({ world, venue }) => onboardingOf(world, venue)),
  owners('POST', '/venue/onboarding/mark', mark),
  owners('POST', '/venue/open', openVenue),
]
