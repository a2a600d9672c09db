import type { VatRate } from './editor/records'

/** The group with which a new category begins: food is taxed at 8 %. */
export function defaultVatGroup(rates: readonly VatRate[]): string {
  return rates.find(({ pct }) => pct === 8)?.code ?? 'B'
}

/** The one that alcohol has. */
export function highestVatCode(rates: readonly VatRate[]): string {
  const [highest] = [...rates].sort((one, other) => other.pct - one.pct)
  return highest?.code ?? 'A'
}

export function vatRateTitle(rates: readonly VatRate[], code: string | null | undefined): string {
  const rate = rates.find((one) => one.code === code)
  return rate ? `${rate.code} — ${rate.pct}%` : (code ?? '')
}
