/** What the owner decides about the stamp card. Amounts are in the venue's currency. */
export interface LoyaltyRules {
  enabled: boolean
  /** A stamp for each visit, or for each bill of at least `minAmount` without alcohol. */
  mode: 'visit' | 'amount'
  minAmount: number | null
  /** Stamps for one reward. */
  target: number
  rewardKind: 'item' | 'amount' | 'percent'
  /** The dish that is free; never an alcoholic one. */
  rewardItemId: string | null
  rewardAmount: number | null
  rewardPercent: number | null
  /** A percentage takes off no more than this. */
  rewardCap: number | null
  /** For how many months a reward is good; 0 for ever. */
  expiryMonths: number
}

export interface LoyaltyProgram extends LoyaltyRules {
  rewardName: string | null
  currencySymbol: string
  /** The other venues in which the same card is stamped. */
  shared: { name: string }[]
}

export interface LoyaltyStats {
  collecting: number
  rewardsIssued: number
  rewardsWaiting: number
}

/** Another venue of the same owner. */
export interface LoyaltyGroupVenue {
  id: string
  name: string
  /** It shares this venue's card. */
  shared: boolean
  /** The venues with which it shares another card. */
  otherGroup?: string[]
}

/** Why a card can't be shared: the gift isn't on the other venue's menu. */
export interface MissingGift {
  venue: string
  dish: string
}
