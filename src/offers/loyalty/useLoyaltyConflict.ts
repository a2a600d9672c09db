import { useEditConflict } from '@/components/editing/useEditConflict'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import type { LoyaltyRules } from './records'

const fieldLabels: Readonly<Record<keyof LoyaltyRules, LabelKey>> = {
  enabled: 'LOY_ENABLED',
  mode: 'LOY_MODE',
  minAmount: 'LOY_MIN_AMOUNT',
  target: 'LOY_TARGET',
  rewardKind: 'LOY_REWARD',
  rewardItemId: 'LOY_REWARD_PICK',
  rewardAmount: 'LOY_REWARD_AMOUNT',
  rewardPercent: 'LOY_REWARD_PERCENT_VALUE',
  rewardCap: 'LOY_REWARD_CAP',
  expiryMonths: 'LOY_EXPIRY',
}

const choices: Partial<Record<keyof LoyaltyRules, Readonly<Record<string, LabelKey>>>> = {
  mode: { visit: 'LOY_MODE_VISIT', amount: 'LOY_MODE_AMOUNT' },
  rewardKind: {
    item: 'LOY_REWARD_ITEM',
    amount: 'LOY_REWARD_AMOUNT',
    percent: 'LOY_REWARD_PERCENT',
  },
}

type Change = Partial<LoyaltyRules>

/** Asks whose word counts where two owners have changed the same rule of the stamp card. */
export function useLoyaltyConflict(nameOf: (dishId: string) => string | undefined) {
  const labels = useLabels()
  const conflict = useEditConflict()

  function formatOf(field: keyof LoyaltyRules, value: unknown): string | undefined {
    const label = choices[field]?.[String(value)]
    if (label) return labels[label]
    return field === 'rewardItemId' ? nameOf(String(value)) : undefined
  }

  /** The change to store; none where the other owner's word stands. */
  async function settle(before: Change, mine: Change, theirs: Change): Promise<Change | undefined> {
    const fields = Object.keys(mine) as (keyof LoyaltyRules)[]
    const pick = (rules: Change): Change =>
      Object.fromEntries(fields.map((field) => [field, rules[field]]))
    const agreed = await conflict.resolve(
      {},
      pick(before),
      mine,
      pick(theirs),
      (field) => labels[fieldLabels[field]],
      formatOf,
      // They are stored together, since one means little beside the other owner's.
      [fields],
    )
    return agreed && fields.some((field) => agreed[field] !== theirs[field]) ? agreed : undefined
  }

  return { conflict, settle }
}
