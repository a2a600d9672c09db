import { clamp } from '@/core/clamp'
import { roundMoney } from '@/core/money'

/** A number field's value; null while its box is empty. */
export type Entry = number | null

export const text = (value: string | null | undefined) => value ?? ''

/** What is on unless somebody has switched it off. */
export const isOn = (value: boolean | null | undefined) => value !== false

export const amount = (value: Entry) => roundMoney(Number(value) || 0)

export const whole = (value: Entry, otherwise: number, min: number, max: number) =>
  clamp(Math.round(Number(value) || otherwise), min, max)
