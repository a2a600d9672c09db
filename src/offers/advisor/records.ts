import type { PromotionInput } from '../promotions/records.ts'

type AdvisorGoal =
  'dead_hours' | 'win_from_aggregator' | 'bigger_check' | 'push_dish' | 'clear_stock'

/** What an owner wants to reach, and how much it may cost. */
export interface AdvisorAnswers {
  goal: AdvisorGoal
  channel: 'all' | 'dine_in' | 'takeout' | 'delivery'
  intensity: 'gentle' | 'normal' | 'aggressive'
  horizon: 'week' | 'month' | 'open'
  /** Dishes that the owner has named. */
  itemIds: string[]
}

/** What the server understood of the owner's words: some of the answers. */
export interface AdvisorReading extends Partial<AdvisorAnswers> {
  summary: string
}

export interface PromotionProposal {
  title: string
  /** What it rests on. */
  why: string[]
  economics: {
    items: {
      menuItemId: string
      name: string
      price: number
      priceAfter: number
      marginAfter: number | null
    }[]
    estimatedCost: number | null
  }
  /** Codes. */
  warnings: string[]
  campaign: Partial<PromotionInput>
}

export interface AdvisorReply {
  proposals: PromotionProposal[]
  /** Codes. */
  notes: string[]
}

export interface AdvisorReadingReply extends AdvisorReply {
  interpretation: AdvisorReading
}
