import { formatLocally } from '@/core/i18n/dates'

const forms = {
  /** "pon., 8.03" */
  weekday: { weekday: 'short', day: 'numeric', month: 'numeric' },
  /** "08.03" */
  short: { day: '2-digit', month: '2-digit' },
  /** "8.03.2027" */
  whole: {},
} satisfies Record<string, Intl.DateTimeFormatOptions>

/** A day of the buffet as people write it; a text that is none stays as it is. */
export function dayText(value: string, form: keyof typeof forms = 'short'): string {
  const date = new Date(`${value.slice(0, 10)}T12:00`)
  return formatLocally(date, forms[form]) ?? value
}
