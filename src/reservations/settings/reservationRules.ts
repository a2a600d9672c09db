/*
 * Turns the venue's stored booking rules into a form and the form back into a complete record.
 * `formOfRules` fills gaps with defaults, and the form may then hold text or nothing in its number
 * fields. `rulesToSave` reads each of these again, falls back to the same defaults, and applies
 * rounding and bounds.
 */
import type { LabelKey } from '@/core/i18n/labels'
import { readQuantity } from '@/components/fields/readQuantity'
import { roundMoney } from '@/core/money'
import type { ReservationSettings } from '../records'

/** The rules that are numbers, with what holds where none is given. */
export const defaultRules = {
  reservationDurationMin: 90,
  reservationTableGuaranteeMin: 10,
  reservationCleaningGapMin: 10,
  reservationHoldMin: 30,
  reservationFreeCancelHours: 2,
  reservationReminderHours: 24,
  epaperReservedAheadMin: 90,
  reservationNoShowFee: 0,
  reservationLastMinuteWaitMin: 15,
  reservationLastMinuteGapMin: 45,
  reservationPreorderPenaltyPct: 100,
} satisfies Partial<ReservationSettings>

/**
 * Derived from the defaults: a rule added there becomes a number field of the form, and the
 * remaining settings count as switches.
 */
export type NumberRule = keyof typeof defaultRules
type SwitchRules = Omit<ReservationSettings, NumberRule>
/** The rules as people fill them in. */
type RulesForm = Record<NumberRule, number | string | null> & SwitchRules

const defaultSwitches: SwitchRules = {
  reservationsAuthorizedOnly: true,
  reservationLastMinute: true,
  reservationAllowPreorder: true,
}

/**
 * `satisfies` makes the compiler demand a label for each setting, so a new one can't be left
 * without a name.
 */
export const ruleLabels = {
  reservationDurationMin: 'RES_DURATION',
  reservationTableGuaranteeMin: 'RES_TABLE_GUARANTEE',
  reservationCleaningGapMin: 'RES_CLEANING_GAP',
  reservationHoldMin: 'RES_HOLD',
  reservationFreeCancelHours: 'RES_FREE_CANCEL',
  reservationReminderHours: 'RES_REMINDER',
  epaperReservedAheadMin: 'RES_EPAPER_AHEAD',
  reservationNoShowFee: 'RES_NOSHOW_FEE',
  reservationLastMinuteWaitMin: 'RES_LM_WAIT',
  reservationLastMinuteGapMin: 'RES_LM_GAP',
  reservationPreorderPenaltyPct: 'RES_PREORDER_PENALTY',
  reservationsAuthorizedOnly: 'RES_REQUIRE_CARD',
  reservationLastMinute: 'RES_LAST_MINUTE',
  reservationAllowPreorder: 'RES_ALLOW_PREORDER',
} satisfies Record<keyof ReservationSettings, LabelKey>

/**
 * The order matters: stored values are spread last and win. A stored hold of 20 replaces 30, and a
 * rule that the record lacks keeps its default. Without a record, the form holds defaults alone.
 */
export function formOfRules(stored?: ReservationSettings): RulesForm {
  return { ...defaultRules, ...defaultSwitches, ...stored }
}

/** What a field says, or its default where it is empty or says no such number. */
export function settingNumber(value: number | string | null | undefined, ifNone: number): number {
  // Null and undefined become empty text. The result is compared with null and not tested for
  // truth, because 0 is a real answer: for reminders it means that nobody gets one.
  const number = readQuantity(String(value ?? ''))
  return number !== null && number >= 0 ? number : ifNone
}

/** The whole record, as the form holds it. */
export function rulesToSave(form: RulesForm): ReservationSettings {
  // The default steps in before rounding and bounds, so these apply to it as well.
  const given = (rule: NumberRule) => settingNumber(form[rule], defaultRules[rule])
  const whole = (rule: NumberRule) => Math.round(given(rule))
  // A duration of 10 is raised to 15, and the sign's lead time is held between 15 and 240. The fee
  // keeps its decimals: 12.349 becomes 12.35, where `whole` would make it 12.
  return {
    reservationDurationMin: Math.max(15, whole('reservationDurationMin')),
    reservationTableGuaranteeMin: whole('reservationTableGuaranteeMin'),
    reservationCleaningGapMin: whole('reservationCleaningGapMin'),
    reservationHoldMin: whole('reservationHoldMin'),
    reservationFreeCancelHours: whole('reservationFreeCancelHours'),
    reservationReminderHours: whole('reservationReminderHours'),
    epaperReservedAheadMin: Math.min(240, Math.max(15, whole('epaperReservedAheadMin'))),
    reservationNoShowFee: roundMoney(given('reservationNoShowFee')),
    reservationLastMinuteWaitMin: whole('reservationLastMinuteWaitMin'),
    reservationLastMinuteGapMin: whole('reservationLastMinuteGapMin'),
    reservationPreorderPenaltyPct: whole('reservationPreorderPenaltyPct'),
    reservationsAuthorizedOnly: form.reservationsAuthorizedOnly,
    reservationLastMinute: form.reservationLastMinute,
    reservationAllowPreorder: form.reservationAllowPreorder,
  }
}
