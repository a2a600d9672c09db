/*
 * Gives the percentage behind each VAT code used on the menu.
 */
import type { VatRate } from '../../src/menu/editor/records.ts'

export const vatRates: VatRate[] = [
  { code: 'A', pct: 23 },
  { code: 'B', pct: 8 },
  { code: 'C', pct: 5 },
  { code: 'D', pct: 0 },
]
