/*
 * Keeps a venue's stocktakes from filing to decision and turns the differences they found into
 * stock changes. Filing freezes the book quantity beside the counted one, and preview, approval
 * and views work from that stored difference, so movements since the count are kept. A count
 * leaves 'draft' once, by approval or by discarding, and both go through the same check first.
 * Approval writes its result back onto the lines, where the protocol and the variance figures read
 * it.
 */
import { runsVenue } from '../../../src/core/session/roles.ts'
import { round3, roundMoney } from '../../../src/core/money.ts'
import type {
  Stocktake,
  StocktakeCount,
  StocktakeLine,
  StocktakePreviewLine,
} from '../../../src/stock/counting/records.ts'
import { ingredientCost } from '../../recipes/cost.ts'
import {
  changeIngredient,
  findIngredient,
  ingredientsOf,
  ingredientStock,
} from '../../recipes/ingredients.ts'
import { Refusal, type StaffCall } from '../../server/endpoint.ts'
import { findById } from '../../server/findById.ts'
import { choiceOf, numberOf } from '../../server/inputs.ts'
import { newId, stateOf, type User, type Venue, type World } from '../../server/world.ts'
import { bringIn, findCard, takeOut } from '../cards.ts'
import { stockChanged } from '../stockChanges.ts'
import { fileWriteOff } from '../writeOffs.ts'
import type { Counted } from './board.ts'
import { seedCounts } from './seed.ts'

interface CountedLine extends Counted {
  id: string
  countedQty: number
  /** What the approval wrote into the stock and what that was worth, with what had moved meanwhile. */
  applied?: { delta: number; value: number; moved: number }
}

/** Somebody who works here, or did when it was counted. */
type Person = Pick<User, 'firstName'>

export interface StoredCount {
  id: string
  createdAt: string
  /**
   * For a count filed here this is the caller's own User object, which is compared by identity to
   * see who counted. A copy would pass for somebody else.
   */
  countedBy: Person
  status: Stocktake['status']
  decidedBy?: Person
  decidedAt?: string
  note: string | null
  lines: CountedLine[]
}

/** The newest first. */
export const countsOf = stateOf((venue: Venue): StoredCount[] => (venue.isNew ? [] : seedCounts()))

export function findCount(venue: Venue, id: unknown): StoredCount {
  return findById(countsOf(venue), id)
}

/** What the books say there is now. */
function bookQuantity(venue: Venue, { kind, refId }: Pick<Counted, 'kind' | 'refId'>): number {
  if (kind === 'product') return findCard(venue, refId).quantity
  // An ingredient that has no entry in the stock map counts as 0 instead of failing.
  return ingredientStock(venue).get(refId) ?? 0
}

/**
 * Builds the lines completely before anything is stored, so a line that throws leaves no
 * half-filed count. The book quantity is taken from the venue at this moment and not from the
 * request.
 */
export function fileCount({ venue, user, body }: StaffCall<StocktakeCount>): StoredCount {
  const lines = (body.items ?? []).map(({ kind, refId, countedQty }): CountedLine => {
    const counted = choiceOf(kind, ['ingredient', 'product'])
    const { name, unit } =
      counted === 'product' ? findCard(venue, refId) : findIngredient(venue, refId)
    const good = { kind: counted, refId }
    const theoretical = bookQuantity(venue, good)
    return { ...good, id: newId(), name, unit, theoretical, countedQty: numberOf(countedQty, 0) }
  })
  // Missing and empty items end here alike; a count needs at least one line.
  if (!lines.length) throw new Refusal(400, 'BAD_REQUEST')
  const count: StoredCount = {
    id: newId(),
    createdAt: new Date().toISOString(),
    countedBy: user,
    status: 'draft',
    note: body.note?.trim() || null,
    lines,
  }
  // Added at the front, because the list is kept with the newest first and is handed out in that
  // order.
  countsOf(venue).unshift(count)
  return count
}

/** Whoever may decide about a count at all. */
function approversOf(world: World, venue: Venue): User[] {
  return world.users.filter(({ memberships }) =>
    memberships.some((one) => one.venue === venue && runsVenue(one.role)),
  )
}

/** Nobody approves what they counted, unless there is nobody else to do it. */
function mayDecide({ world, venue, user }: StaffCall, { countedBy }: StoredCount): boolean {
  const approvers = approversOf(world, venue)
  // With two approvers, a count by the first is for the second to decide; a lone approver may
  // decide about their own. Seeded counts hold a plain object with a name instead of a User, so no
  // approver is taken for the person who counted those.
  return approvers.includes(user) && (countedBy !== user || approvers.length === 1)
}

/**
 * Counted minus books, so missing goods are negative: 8 counted against 10 gives -2. The rounding
 * keeps float noise such as 1.1 - 1 = 0.10000000000000009 out of the comparisons with zero and out
 * of the stock.
 */
function deltaOf({ countedQty, theoretical }: CountedLine): number {
  return round3(countedQty - theoretical)
}

/** The count without what whoever counted blind isn't to know. */
export function countView(call: StaffCall, count: StoredCount): Stocktake {
  const { id, createdAt, countedBy, status, decidedBy, note, lines } = count
  // Goes by the role of whoever asks, not by who counted. Even the number of discrepancies would
  // give away something about the books, so that key is left out altogether.
  const bookHidden = !runsVenue(call.role)
  return {
    id,
    createdAt,
    createdByName: countedBy.firstName,
    status,
    approvedByName: decidedBy?.firstName,
    note,
    selfApproved: status === 'finalized' && decidedBy === countedBy,
    checkedCount: lines.length,
    canDecide: status === 'draft' && mayDecide(call, count),
    bookHidden,
    ...(!bookHidden && { discrepancyCount: lines.filter((line) => deltaOf(line)).length }),
  }
}

/**
 * Without the role to run the venue, only the counted figures come back. For the others, the
 * applied difference and the movement join in once approval has written them onto the line.
 */
export function protocolOf({ role }: StaffCall, { lines }: StoredCount): StocktakeLine[] {
  return lines.map((line) => {
    const { id, name, unit, countedQty, theoretical, applied } = line
    if (!runsVenue(role)) return { id, name, unit, countedQty }
    return {
      id,
      name,
      unit,
      countedQty,
      theoreticalQty: theoretical,
      delta: deltaOf(line),
      ...(applied && { appliedDelta: applied.delta, movedSinceCount: applied.moved }),
    }
  })
}

/** What approving would write: the difference of then, on top of what has come and gone since. */
export function previewOf(venue: Venue, count: StoredCount): StocktakePreviewLine[] {
  // Finalized counts don't matter here, since their corrections are already part of the current
  // quantity.
  const others = countsOf(venue).filter((one) => one !== count && one.status === 'draft')
  return count.lines.map((line) => {
    const { id, refId, name, unit, countedQty, theoretical } = line
    const currentQty = bookQuantity(venue, line)
    // Example: 10 on the books, 8 counted, then 5 delivered. The current quantity is 15, moved is
    // 5, the difference -2 and the new quantity 13. If less is left than was found missing, the
    // new quantity stops at 0.
    const appliedDelta = deltaOf(line)
    return {
      id,
      name,
      unit,
      countedQty,
      theoreticalAtCount: theoretical,
      currentQty,
      movedSinceCount: round3(currentQty - theoretical),
      appliedDelta,
      newQty: Math.max(0, round3(currentQty + appliedDelta)),
      inOtherDraft: others.some(({ lines }) => lines.some((other) => other.refId === refId)),
    }
  })
}

/** Books the difference, and says what it was worth: less than nothing for missing goods. */
function correct(venue: Venue, line: CountedLine): number {
  const { kind, refId } = line
  const delta = deltaOf(line)
  const missing = Math.max(0, -delta)
  const value = roundMoney(delta * worthOf(venue, line))
  // Has to come before the stock is changed below, or the movement since the count would include
  // this very correction.
  line.applied = { delta, value, moved: round3(bookQuantity(venue, line) - line.theoretical) }
  if (kind === 'product') {
    // Products are corrected by bringing in or taking out the difference; a difference of 0 does
    // neither.
    if (delta > 0) bringIn(venue, refId, delta, { sourceKind: 'stocktake' })
    if (delta < 0) takeOut(venue, refId, missing)
  } else {
    const { made } = findIngredient(venue, refId)
    // The ingredient takes a new absolute amount, so the difference is added to the present one
    // and held at 0 or above: 3 with a difference of -5 becomes 0.
    changeIngredient(venue, refId, { made: Math.max(0, round3(made + delta)) })
  }
  return value
}

/**
 * Status comes before person, so a count that is already decided gets its 409 even when the caller
 * couldn't have decided it anyway. Neither decision can be taken back or replaced by the other.
 */
function checkUndecided(call: StaffCall, count: StoredCount) {
  if (count.status === 'finalized') throw new Refusal(409, 'STOCKTAKE_ALREADY_FINALIZED')
  if (count.status === 'discarded') throw new Refusal(409, 'STOCKTAKE_IS_DISCARDED')
  if (!mayDecide(call, count)) throw new Refusal(403, 'STOCKTAKE_APPROVE_SELF_FORBIDDEN')
}

export function approve(call: StaffCall, count: StoredCount) {
  checkUndecided(call, count)
  const { venue, user } = call
  // What has become part of another ingredient meanwhile has no stock of its own to correct.
  const isThere = ({ kind, refId }: Counted) =>
    kind === 'product' || ingredientsOf(venue).has(refId)
  // Lines passed over here keep no applied result, so they add nothing to the variance figures
  // later.
  for (const line of count.lines.filter(isThere)) {
    const value = correct(venue, line)
    // The sign is turned for the write-off: 2 missing at 5 each have a difference of -2 and a
    // value of -10, filed as quantity 2 and cost 10. Surplus and exact lines file nothing.
    const missing = -deltaOf(line)
    if (missing <= 0) continue
    // The goods have left the stock in correct by now, hence the write-off is filed as already
    // deducted.
    fileWriteOff(call, {
      type: 'shortage',
      name: line.name,
      unit: line.unit,
      quantity: missing,
      comment: '',
      costValue: -value,
      saleValue: 0,
      stockDeducted: true,
      stationName: '',
    })
  }
  count.status = 'finalized'
  // The User object itself, so that comparing it with the person who counted shows whether
  // somebody approved their own count.
  count.decidedBy = user
  count.decidedAt = new Date().toISOString()
  stockChanged(call)
}

/**
 * The worth of one unit. A product card without a price counts as 0: its difference still changes
 * the stock, but is worth nothing.
 */
function worthOf(venue: Venue, { kind, refId }: CountedLine): number {
  return kind === 'product' ? (findCard(venue, refId).unitPrice ?? 0) : ingredientCost(venue, refId)
}

/**
 * Leaves the stock alone. The same check as for approving applies, so whoever counted can't throw
 * the count away either while somebody else could decide.
 */
export function discard(call: StaffCall, count: StoredCount) {
  checkUndecided(call, count)
  count.status = 'discarded'
  count.decidedBy = call.user
}
