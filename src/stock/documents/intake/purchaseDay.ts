/** When the goods of a document without a date of its own were bought. */
export interface PurchaseDay {
  choice: 'today' | 'yesterday' | 'other'
  /** YYYY-MM-DD; counts for "other". */
  other: string
  /**
   * That of a document which is being amended: it stays valid, however long ago it was, since its
   * goods are off the stock by then.
   */
  own?: string
}

export const boughtToday: PurchaseDay = { choice: 'today', other: '' }

const daysBack = 60

/** Steps by the calendar: some days have 23 hours, and some 25. */
function daysBefore(day: string, days: number): string {
  const [year = 0, month = 1, date = 1] = day.split('-').map(Number)
  return new Date(Date.UTC(year, month - 1, date - days)).toISOString().slice(0, 10)
}

/** The earliest day that may be chosen. */
export function earliestDay({ own }: PurchaseDay, today: string): string {
  const usual = daysBefore(today, daysBack)
  return own && own < usual ? own : usual
}

export function isDayValid({ choice, other, own }: PurchaseDay, today: string): boolean {
  if (choice !== 'other' || (own && other === own)) return true
  return other >= daysBefore(today, daysBack) && other <= today
}

/** As it is sent: the server knows its own today. */
export function dayToSend({ choice, other }: PurchaseDay, today: string): string | undefined {
  if (choice === 'today') return undefined
  return choice === 'yesterday' ? daysBefore(today, 1) : other
}

/** The choice that stands for a document's day. */
export function choiceOfDay(day: string, today: string): PurchaseDay {
  if (!day || day >= today) return boughtToday
  if (day === daysBefore(today, 1)) return { choice: 'yesterday', other: '' }
  return { choice: 'other', other: day, own: day }
}
