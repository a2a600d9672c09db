import { formatPlural } from '@/core/i18n/plural'
import { fillText } from '@/core/i18n/fillText'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import type { LoyaltyProgram, LoyaltyRules } from './records'

const rewardFields = {
  item: { rewardItemId: 'LOY_REWARD_PICK' },
  amount: { rewardAmount: 'LOY_REWARD_AMOUNT' },
  percent: { rewardPercent: 'LOY_REWARD_PERCENT_VALUE', rewardCap: 'LOY_REWARD_CAP' },
} as const satisfies Record<string, Partial<Record<keyof LoyaltyRules, LabelKey>>>

/** What the promised reward still lacks, by the labels of its fields. */
export function missingReward(rules: LoyaltyRules): LabelKey[] {
  const fields = Object.entries(rewardFields[rules.rewardKind]) as [keyof LoyaltyRules, LabelKey][]
  return fields.filter(([field]) => !rules[field]).map(([, label]) => label)
}

/** What guests are promised is all there. */
function loyaltyRewardComplete(rules: LoyaltyRules): boolean {
  return missingReward(rules).length === 0
}

/** The fields that only mean something together, and so are stored together. */
const together: Partial<Record<keyof LoyaltyRules, readonly (keyof LoyaltyRules)[]>> = {
  minAmount: ['mode', 'minAmount'],
  rewardItemId: ['rewardKind', 'rewardItemId'],
  rewardAmount: ['rewardKind', 'rewardAmount'],
  rewardPercent: ['rewardKind', 'rewardPercent', 'rewardCap'],
  rewardCap: ['rewardKind', 'rewardPercent', 'rewardCap'],
}

/**
 * What to store once this field says what the rules say now; nothing while a card on which guests
 * collect would lack its reward or its least bill by it.
 */
export function loyaltyChange(
  field: keyof LoyaltyRules,
  rules: LoyaltyRules,
): Partial<LoyaltyRules> | undefined {
  const { enabled, mode, minAmount, rewardKind } = rules
  const isAmountMode = field === 'mode' && mode === 'amount'
  const isPercentKind = field === 'rewardKind' && rewardKind === 'percent'
  const leading = isAmountMode ? 'minAmount' : isPercentKind ? 'rewardPercent' : field
  const isAboutBill = leading === 'minAmount'
  const isAboutReward = leading.startsWith('reward')
  if (enabled && isAboutBill && !((minAmount ?? 0) > 0)) return undefined
  if (enabled && isAboutReward && !loyaltyRewardComplete(rules)) return undefined
  const fields = together[leading] ?? [leading]
  return Object.fromEntries(fields.map((key) => [key, rules[key]]))
}

/** "The guest collects 10 stamps and gets: Flat white". */
export function loyaltySummaryText(labels: Labels, program: LoyaltyProgram): string {
  const summary = formatPlural(labels.LOY_SUMMARY_CNT, { target: program.target })
  return fillText(summary, { '%reward': rewardText(labels, program) })
}

function rewardText(labels: Labels, program: LoyaltyProgram): string {
  const { rewardKind, rewardName, rewardAmount, rewardPercent, rewardCap } = program
  const amount = (value: number | null) => `${value ?? 0} ${program.currencySymbol}`
  if (rewardKind === 'item') return rewardName || '—'
  if (rewardKind === 'amount') return amount(rewardAmount)
  return fillText(labels.LOY_PERCENT_REWARD, {
    '%cap': amount(rewardCap),
    '%p': String(rewardPercent ?? 0),
  })
}
