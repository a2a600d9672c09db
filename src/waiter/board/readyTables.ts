import type { ReadyItem } from '../records'

/** What stands ready for one table, to be carried in one go. */
export interface ReadyTable {
  sessionId: string
  label: string
  dishes: ReadyItem[]
}

/** The ready dishes table by table, whoever has waited longest first. */
export function readyTables(dishes: readonly ReadyItem[]): ReadyTable[] {
  const tables = new Map<string, ReadyTable>()
  for (const dish of dishes) {
    const { sessionId, tableLabel: label = '—' } = dish
    const table = tables.get(sessionId) ?? { sessionId, label, dishes: [] }
    table.dishes.push(dish)
    tables.set(sessionId, table)
  }
  return [...tables.values()]
}
