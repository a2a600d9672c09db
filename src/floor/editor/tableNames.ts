import type { FloorTable } from '../records'

type Named = readonly Pick<FloorTable, 'label'>[]

const mostNumbered = 9999

/** "stolik 2 " and "Stolik 2" are one table to whoever looks for it. */
export function plainLabel(label: string): string {
  return label.trim().toLowerCase()
}

function firstFree(tables: Named, base: string, from: number): string {
  const taken = new Set(tables.map(({ label }) => plainLabel(label)))
  let number = from
  while (number < mostNumbered && taken.has(plainLabel(`${base} ${number}`))) number++
  return `${base} ${number < mostNumbered ? number : tables.length + 1}`
}

/** "Stolik 4" where "Stolik 1" to "Stolik 3" stand already. */
export function nextFreeTableLabel(tables: Named, base: string): string {
  return firstFree(tables, base, 1)
}

/** The name of a table like another: its first word alone, or the first free number from 2 on. */
export function duplicateTableLabel(tables: Named, label: string, usual: string): string {
  const base = label.trim().split(/\s+/)[0] || usual
  const isTaken = tables.some((table) => plainLabel(table.label) === plainLabel(base))
  return isTaken ? firstFree(tables, base, 2) : base
}
