/*
 * Keeps a stamp card for each venue, lets owners change its rules, and lets several venues of one
 * owner share it. A venue reaches its card through membershipOf, and sharing means that the
 * memberships of two venues point at the same StampCard object. A change of rules therefore writes
 * to the card and reaches all its venues, while join and leave change which card a venue points
 * at. Reward names and figures are worked out on each request. Requests are checked in full before
 * anything is written, so a refusal leaves the cards as they were.
 */
import type {
  LoyaltyGroupVenue,
  LoyaltyProgram,
  LoyaltyRules,
  LoyaltyStats,
  MissingGift,
} from '../../src/offers/loyalty/records.ts'
import { isOnCard, findDish } from '../menu/menu.ts'
import { collectedRewards } from '../menu/prices/coupons.ts'
import { Refusal, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { choiceOf, numberOf, textOf } from '../server/inputs.ts'
import { stateOf, worksHere, type Venue } from '../server/world.ts'
import { channelsOf } from '../venue/channels.ts'
import { owners } from '../venue/rights.ts'

/** One stamp card, with the venues in which it is stamped. */
interface StampCard {
  /**
   * Replaced as a whole, not edited in place: venues start from one common object, and leave gives
   * the same object to two cards.
   */
  rules: LoyaltyRules
  venues: Venue[]
  /** By guest, since the last reward that they collected. */
  stamps: number[]
}

const firstRules: LoyaltyRules = {
  enabled: false,
  mode: 'visit',
  minAmount: null,
  target: 10,
  rewardKind: 'item',
  rewardItemId: null,
  rewardAmount: null,
  rewardPercent: null,
  rewardCap: null,
  expiryMonths: 12,
}

/** Some forty guests; a few have had enough visits for a reward. */
const regulars = (venue: Venue) =>
  venue.isNew ? [] : Array.from({ length: 40 }, (_, guest) => (guest * 5) % 13)

/**
 * The card sits in a wrapper so that join and leave can give a venue another card by assigning to
 * its field.
 */
const membershipOf = stateOf((venue: Venue): { card: StampCard } => {
  const rules =
    venue.name === 'Demo'
      ? { ...firstRules, enabled: true, rewardItemId: 'flat-white' }
      : firstRules
  // For 40 guests the formula runs through 0 to 12 three times and ends with one more 0. At a
  // target of 10, the guests with 10, 11 and 12 stamps earn a reward, nine in all.
  return { card: { rules, venues: [venue], stamps: regulars(venue) } }
})

function others(card: StampCard, venue: Venue): Venue[] {
  return card.venues.filter((one) => one !== venue)
}

/**
 * Null when no item is set or this venue doesn't have it, so one set of rules can give a gift in
 * one venue and none in another.
 */
function giftOf(venue: Venue, { rewardItemId }: LoyaltyRules) {
  return rewardItemId && isOnCard(venue, rewardItemId) ? findDish(venue, rewardItemId).item : null
}

function programOf(venue: Venue): LoyaltyProgram {
  const { card } = membershipOf(venue)
  return {
    ...card.rules,
    rewardName: giftOf(venue, card.rules)?.name ?? null,
    currencySymbol: channelsOf(venue).currencySymbol,
    shared: others(card, venue).map(({ name }) => ({ name })),
  }
}

/**
 * Counts full cards for each guest separately: at a target of 5, 12 stamps make 2 rewards, and two
 * guests with 4 stamps make none.
 */
function rewardsFor(stamps: readonly number[], { target }: LoyaltyRules): number {
  return stamps.reduce((sum, count) => sum + Math.floor(count / target), 0)
}

function statsOf(venue: Venue): LoyaltyStats {
  const { rules, stamps, venues } = membershipOf(venue).card
  // Stamps are common to the card, so the rewards collected in all its venues count against them.
  const collected = venues.reduce((sum, one) => sum + collectedRewards(one), 0)
  const rewardsIssued = rewardsFor(stamps, rules)
  return {
    collecting: stamps.filter((count) => count > 0).length,
    rewardsIssued,
    rewardsWaiting: Math.max(0, rewardsIssued - collected),
  }
}

type Body = Partial<Record<keyof LoyaltyRules, unknown>>

const amountOf = (value: unknown) => (value === null ? null : numberOf(value, 0, 10_000))

/**
 * The mapped type demands a reader for each rule, and readChange takes its list of accepted fields
 * from here.
 */
const readers: { [Key in keyof LoyaltyRules]: (value: unknown) => LoyaltyRules[Key] } = {
  enabled: (value) => value === true,
  mode: (value) => choiceOf(value, ['visit', 'amount']),
  minAmount: amountOf,
  target: (value) => numberOf(value, 2, 50),
  rewardKind: (value) => choiceOf(value, ['item', 'amount', 'percent']),
  rewardItemId: (value) => (value === null ? null : textOf(value)),
  rewardAmount: amountOf,
  rewardPercent: (value) => (value === null ? null : numberOf(value, 1, 100)),
  rewardCap: amountOf,
  expiryMonths: (value) => numberOf(value, 0, 36),
}

function readChange(body: Body): Partial<LoyaltyRules> {
  const keys = Object.keys(readers) as (keyof LoyaltyRules)[]
  // Undefined means not sent and keeps the stored rule; null goes on to the reader and can clear
  // one. Unknown fields are ignored.
  const sent = keys.filter((key) => body[key] !== undefined)
  return Object.fromEntries(sent.map((key) => [key, readers[key](body[key])]))
}

/** Only a card that guests collect stamps on has to keep its promise. */
function checkPromise(venue: Venue, rules: LoyaltyRules) {
  if (!rules.enabled) return
  // A cap of 0 passes amountOf but counts as missing here, like null.
  if (rules.rewardKind === 'percent' && !rules.rewardCap) {
    throw new Refusal(400, 'LOYALTY_REWARD_CAP_REQUIRED')
  }
  if (rules.rewardKind === 'item' && giftOf(venue, rules)?.isAlcohol) {
    throw new Refusal(400, 'PROMO_ALCOHOL')
  }
}

function ownVenues({ user }: StaffCall): Venue[] {
  return user.memberships
    .filter((membership) => membership.role === 'owner' && worksHere(membership))
    .map(({ venue }) => venue)
}

function groupOf(call: StaffCall): LoyaltyGroupVenue[] {
  const { card } = membershipOf(call.venue)
  return ownVenues(call)
    .filter((venue) => venue !== call.venue)
    .map((venue) => {
      const { id, name } = venue
      const shared = card.venues.includes(venue)
      const partners = shared ? [] : others(membershipOf(venue).card, venue)
      // Without partners the field is left out, not sent as an empty list. With partners, join
      // would refuse this venue.
      if (!partners.length) return { id, name, shared }
      return { id, name, shared, otherGroup: partners.map((partner) => partner.name) }
    })
}

/** The other venue takes over this one's rules, and its guests' stamps are added to theirs here. */
function join(call: StaffCall): { rewards: number } {
  const { venue, params } = call
  const { card } = membershipOf(venue)
  // Must come before the search, because the caller's own venue is among ownVenues and would pass
  // as already shared.
  if (params.id === venue.id) throw new Refusal(400, 'LOYALTY_GROUP_SELF')
  const other = ownVenues(call).find(({ id }) => id === params.id)
  if (!other) throw new Refusal(403, 'LOYALTY_GROUP_OWNER_ONLY')
  // A repeated request stops here; going on would add the same stamps twice.
  if (card.venues.includes(other)) return { rewards: 0 }
  const theirs = membershipOf(other).card
  if (theirs.venues.length > 1) throw new Refusal(409, 'LOYALTY_GROUP_OTHER')
  const gift = giftOf(venue, card.rules)
  if (card.rules.rewardKind === 'item' && gift && !giftOf(other, card.rules)) {
    const missing: MissingGift = { venue: other.name, dish: gift.name }
    throw new Refusal(409, 'LOYALTY_GROUP_DISH_MISSING', missing)
  }
  const guests = Math.max(card.stamps.length, theirs.stamps.length)
  const stamps = Array.from(
    { length: guests },
    (_, guest) => (card.stamps[guest] ?? 0) + (theirs.stamps[guest] ?? 0),
  )
  // Both sides are valued by this card's rules, so the difference comes from adding stamps alone.
  // With a target of 10, 6 and 4 stamps give 0 before and 1 after.
  const before = rewardsFor(card.stamps, card.rules) + rewardsFor(theirs.stamps, card.rules)
  card.stamps = stamps
  card.venues = [...card.venues, other]
  membershipOf(other).card = card
  return { rewards: rewardsFor(stamps, card.rules) - before }
}

function leave({ venue, params }: StaffCall) {
  const { card } = membershipOf(venue)
  const other = others(card, venue).find(({ id }) => id === params.id)
  if (!other) throw new Refusal(409, 'LOYALTY_GROUP_NOT_MEMBER')
  card.venues = others(card, other)
  // The summed stamps don't tell where they were earned, so they all stay with the caller's card
  // and the other venue starts at none.
  membershipOf(other).card = { rules: card.rules, venues: [other], stamps: [] }
}

export const loyaltyEndpoints: Endpoint[] = [
  owners('GET', '/venue/loyalty', ({ venue }) => programOf(venue)),

  owners<Body>('PATCH', '/venue/loyalty', ({ venue, body }) => {
    const { card } = membershipOf(venue)
    const rules = { ...card.rules, ...readChange(body) }
    checkPromise(venue, rules)
    // Stored only after the check of the merged rules, and on the card, so that partners get them
    // too.
    card.rules = rules
    return programOf(venue)
  }),

  owners('GET', '/venue/loyalty/stats', ({ venue }) => statsOf(venue)),
  owners('GET', '/venue/loyalty/group', groupOf),
  owners('POST', '/venue/loyalty/group/:id', join),
  owners('DELETE', '/venue/loyalty/group/:id', leave),
]
