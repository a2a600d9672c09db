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

export type NumberRule = keyof typeof defaultRules
export type NumberRules = Record<NumberRule, number | string | null>
export type SwitchRules = Omit<ReservationSettings, NumberRule>

export const numberRules = Object.keys(defaultRules) as NumberRule[]

/** What a field says, or its default where it is empty or says no such number. */
export function settingNumber(value: number | string | null | undefined, ifNone: number): number {
  const number = readQuantity(String(value ?? ''))
  return number !== null && number >= 0 ? number : ifNone
}

/** The whole record, as the form holds it. */
export function rulesToSave(numbers: NumberRules, switches: SwitchRules): ReservationSettings {
  const given = (rule: NumberRule) => settingNumber(numbers[rule], defaultRules[rule])
  const whole = (rule: NumberRule) => Math.round(given(rule))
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
    ...switches,
  }
}
