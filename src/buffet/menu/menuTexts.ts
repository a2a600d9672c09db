/*
 * Holds the tables that tie the menu's stored values to label keys, and turns those values into
 * words for the screen. Texts and lists of choices come from the same tables, so a value added to
 * one appears in both. Nearly all functions take the labels as an argument and keep nothing
 * between calls. A value the tables don't know is shown as it stands instead of failing.
 */
import type { LabelKey, Labels } from '@/core/i18n/labels'
import { formatQuantity } from '@/core/i18n/numbers'
import { formatPlural } from '@/core/i18n/plural'
import type { BuffetCategory, BuffetHandler, BuffetKind } from './records'

interface KindFacts {
  label: LabelKey
  /** What a new service begins with; templates of events have no hours. */
  hours?: readonly [string, string]
  coversHint: LabelKey
}

/**
 * `serviceForm` also compares a form with these hours to tell whether somebody has changed them.
 */
export const serviceKinds: Readonly<Record<BuffetKind, KindFacts>> = {
  breakfast: {
    label: 'BUFFET_BREAKFAST',
    hours: ['07:00', '10:30'],
    coversHint: 'BUFFET_BASELINE_HINT',
  },
  lunch: {
    label: 'BUFFET_LUNCH',
    hours: ['12:30', '15:00'],
    coversHint: 'BUFFET_BASELINE_HINT_LUNCH',
  },
  dinner: {
    label: 'BUFFET_DINNER',
    hours: ['18:00', '21:00'],
    coversHint: 'BUFFET_BASELINE_HINT_DINNER',
  },
  event: { label: 'EVENT_WORD', coversHint: 'BUFFET_BASELINE_HINT_EVENT' },
}

const categories: Readonly<Record<BuffetCategory, LabelKey>> = {
  hot: 'BUFFET_CAT_HOT',
  cold: 'BUFFET_CAT_COLD',
  bakery: 'BUFFET_CAT_BAKERY',
  drinks: 'BUFFET_CAT_DRINKS',
}

const handlers: Readonly<Record<BuffetHandler, LabelKey>> = {
  kitchen: 'STATION_KITCHEN',
  buffet: 'BUFFET_AT_BUFFET',
  bar: 'STATION_BAR',
}

/** Newer servers may know a value that has no text here yet. */
function textIn(labels: Labels, texts: Readonly<Record<string, LabelKey>>, value: string): string {
  const key = texts[value]
  return key ? labels[key] : value
}

function choicesOf<Value extends string>(
  labels: Labels,
  texts: Readonly<Record<Value, LabelKey>>,
): { value: Value; title: string }[] {
  // The choices come in the order in which the table is written, so moving a line there moves it
  // on the screen.
  return Object.keys(texts).map((value) => ({
    value: value as Value,
    title: textIn(labels, texts, value),
  }))
}

export function kindText(labels: Labels, kind: string): string {
  // The wider type admits kinds that aren't in the table, so `facts` can be undefined here.
  const facts = (serviceKinds as Readonly<Record<string, KindFacts>>)[kind]
  return facts ? labels[facts.label] : kind
}

export const categoryText = (labels: Labels, category: string) =>
  textIn(labels, categories, category)
export const categoryChoices = (labels: Labels) => choicesOf(labels, categories)
export const handlerChoices = (labels: Labels) => choicesOf(labels, handlers)

export function dishUnitText(labels: Labels, unit: string | null | undefined): string {
  const units: Record<string, string> = {
    g: labels.UNIT_G,
    ml: labels.UNIT_ML,
    szt: labels.PUNIT_SZT,
    pcs: labels.PUNIT_SZT,
  }
  // No unit gives an empty text; "porcja", which isn't in the table, comes back as it is.
  return units[unit ?? ''] ?? unit ?? ''
}

/** "275 g", "3 porcje"; a dash where nobody has said how much. */
export function dishAmountText(
  labels: Labels,
  amount: number | null,
  unit: string | null | undefined,
): string {
  // Only null gets the dash: 0 is an amount like others.
  if (amount === null) return '—'
  if (unit === 'porcja') return formatPlural(labels.PORTIONS_CNT, { n: amount })
  return formatQuantity(amount, dishUnitText(labels, unit))
}

/** What one guest takes, and how many of them do: "150 g na osobę · bierze 70%". */
export function portionText(
  labels: Labels,
  dish: { portionPerCover: number | null; portionUnit: string; takeRate?: number | null },
): string {
  const { portionPerCover, portionUnit, takeRate } = dish
  const portion = dishAmountText(labels, portionPerCover, portionUnit)
  // Rounded to whole percent, so 66.6 shows as 67; a missing rate counts as 100.
  const taken = labels.BUFFET_TAKE_TAG.replace('%n', String(Math.round(takeRate ?? 100)))
  return `${portion} ${labels.BUFFET_PER_COVER_SHORT} · ${taken}`
}

/** As people read a week; the buffet counts its days from Sunday, 0. */
const days: readonly (readonly [string, LabelKey])[] = [
  ['1', 'DOW_MON'],
  ['2', 'DOW_TUE'],
  ['3', 'DOW_WED'],
  ['4', 'DOW_THU'],
  ['5', 'DOW_FRI'],
  ['6', 'DOW_SAT'],
  ['0', 'DOW_SUN'],
]

/**
 * The days are kept as pairs because an object would put its key "0" first, and the week would
 * begin with Sunday.
 */
export const dayChoices = (labels: Labels) =>
  days.map(([value, label]) => ({ value, title: labels[label] }))

/**
 * Empty parts are dropped: "1, ,3" gives "1" and "3". Null gives no days at all, though in a
 * stored service it means every day, so callers have to tell the two apart.
 */
export const readDays = (stored: string | null | undefined): string[] =>
  (stored ?? '').split(',').flatMap((day) => day.trim() || [])

export function daysText(labels: Labels, stored: string | null): string {
  const names = new Map(days)
  // The names keep the stored order: "0,1" gives Sunday before Monday.
  return readDays(stored)
    .map((day) => {
      const label = names.get(day)
      return label ? labels[label] : day
    })
    .join(', ')
}
