import { fillText } from '@/core/i18n/fillText'
import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { BuffetCovers, BuffetDayPlan, CoversSource } from './records'
import { dayText } from '../dayTexts'

/** A number that nobody typed. */
interface CoversGuess {
  forecast: number
  source: 'last' | 'default'
  /** The day on which so many came. */
  from: string | null
}

export interface KnownCovers {
  stored: number | null
  guess?: CoversGuess
}

/** What is known of a coming day, from what the board says of the days ahead. */
export function coversAhead(upcoming: BuffetCovers['upcoming'], day: string): KnownCovers {
  const { forecast = null, source, from } = upcoming.find((one) => one.day === day) ?? {}
  if (source !== 'last' && source !== 'default') return { stored: forecast }
  return forecast
    ? { stored: null, guess: { forecast, source, from: from ?? null } }
    : { stored: null }
}

/** Without a day its brackets go, too. */
function withDay(text: string, day: string | null | undefined): string {
  return day ? fillText(text, { '%d': dayText(day) }) : text.replace(/\s*\(%d\)/, '')
}

/** Below the field, for another day than today. */
export function guessText(labels: Labels, guess: CoversGuess | undefined): string {
  if (!guess) return labels.BUFFET_FORECAST_FUTURE_HINT
  const isLast = guess.source === 'last'
  const text = isLast ? labels.BUFFET_COVERS_HINT_LAST : labels.BUFFET_COVERS_HINT_DEFAULT
  return withDay(formatPlural(text, { n: guess.forecast }), guess.from)
}

type CoversOrigin = 'typed' | 'weekday' | 'last' | 'default'

const origins: Readonly<Record<CoversSource, CoversOrigin>> = {
  typed: 'typed',
  saved: 'typed',
  weekday: 'weekday',
  suggestion: 'weekday',
  last: 'last',
  default: 'default',
}

/** Where the number comes from that the plan is reckoned for. */
export function originOf({ covers, plan }: BuffetDayPlan): CoversOrigin | undefined {
  if (!(covers.effective > 0)) return undefined
  const told = origins[plan.coversSource] ?? origins[covers.source]
  if (told) return told
  if (covers.forecast !== null) return 'typed'
  return covers.suggestion === null ? undefined : 'weekday'
}

export function originText(
  labels: Labels,
  origin: CoversOrigin | undefined,
  from: string | null | undefined,
): string {
  switch (origin) {
    case 'typed':
      return labels.BUFFET_COVERS_SRC_TYPED
    case 'weekday':
      return labels.BUFFET_COVERS_SRC_WEEKDAY
    case 'default':
      return labels.BUFFET_COVERS_SRC_DEFAULT
    case 'last':
      return withDay(labels.BUFFET_COVERS_SRC_LAST, from)
    case undefined:
      return ''
  }
}
