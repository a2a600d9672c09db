import { dateFormat } from '@/core/i18n/formatters'
import { joined } from '@/core/i18n/joined'
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { round3 } from '@/core/money'
import type { WriteOff, WriteoffType } from './records'
import { baseUnitLabel, packageUnitLabel } from '../unitLabels'

/** Kinds of loss, in the order in which reports list them. Consumables are none. */
export const lossTypes = ['waste', 'staff', 'shortage'] as const

const lossLabels: Readonly<Partial<Record<WriteoffType, LabelKey>>> = {
  waste: 'WRITEOFF_TYPE_WASTE',
  staff: 'WRITEOFF_TYPE_STAFF',
  shortage: 'WRITEOFF_TYPE_SHORTAGE',
}

export function lossLabel(labels: Labels, type: WriteoffType): string {
  const key = lossLabels[type]
  return key ? labels[key] : type
}

/** Dishes and what recipes count stand beside goods in their own units. */
export function writeOffUnit(labels: Labels, unit: string | undefined): string {
  if (!unit) return ''
  const isBase = ['g', 'ml', 'pcs', 'szt'].includes(unit)
  return isBase ? baseUnitLabel(labels, unit) : packageUnitLabel(labels, unit)
}

export function writeOffQuantity(labels: Labels, quantity: number, unit?: string): string {
  return `${round3(quantity)} ${writeOffUnit(labels, unit)}`.trim()
}

/** Who filed it, and at which station. */
export function writeOffAuthor({ createdByName, stationName }: WriteOff): string {
  return joined(createdByName, stationName)
}

/** Papers for the office are dated as everywhere in Poland: "1.01.2027". */
export function paperDay(moment: string | number): string {
  return dateFormat('pl-PL', { dateStyle: 'short' }).format(new Date(moment))
}

/** "1.01.2027, 16:05" */
export function paperMoment(moment: string | number): string {
  return dateFormat('pl-PL', { dateStyle: 'short', timeStyle: 'short' }).format(new Date(moment))
}
