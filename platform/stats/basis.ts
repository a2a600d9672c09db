import { roundMoney, sumMoney } from '../../src/core/money.ts'
import type { PriceBasis, StatsReport, VatStatus } from '../../src/stats/records.ts'
import { preferencesOf } from '../account/preferences.ts'
import { rateOf } from '../fiscal/vat.ts'
import { findDish, menuOf } from '../menu/menu.ts'
import type { StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { companyOf } from '../venue/registers.ts'
import { settingsOf } from '../venue/settings.ts'
import type { Visit, VisitLine } from './book/records.ts'
import { chargesOf, lineRevenue } from './book/visits.ts'

/** Packaging, delivery and service are taxed as meals are. */
const usualVat = 'B'

/** How a report counts its amounts. */
export interface Basis {
  /** For the report itself: `{ ...basis.fields, … }`. */
  fields: Required<StatsReport>
  /** A gross amount that belongs to a dish, or to none, on this basis. */
  amount(gross: number, menuItemId?: string): number
  line(line: VisitLine): number
  visit(visit: Visit): number
}

/** Null while nobody knows the venue's company. */
export function vatStatusOf(venue: Venue): VatStatus {
  const nip = settingsOf(venue).nip?.replace(/\D/g, '')
  const status = nip ? companyOf(nip)?.vatStatus : undefined
  return status === 'active' || status === 'exempt' || status === 'notregistered' ? status : null
}

/** What was asked for, else what this person prefers. */
export function askedBasis({ query, user }: StaffCall): unknown {
  return query.get('basis') ?? preferencesOf(user).uiPrefs.statsBasis
}

export function basisOf(call: StaffCall): Basis {
  return basisFor(call.venue, askedBasis(call))
}

/** Who pays no VAT has no net amounts. */
export function basisFor(venue: Venue, wanted: unknown): Basis {
  const vatStatus = vatStatusOf(venue)
  const priceBasisSwitchable = vatStatus === 'active' || vatStatus === null
  const priceBasis: PriceBasis = priceBasisSwitchable && wanted === 'net' ? 'net' : 'gross'
  const letters = new Map(
    menuOf(venue).flatMap(({ vatCode, items }) =>
      items.map((item) => [item.id, item.vatCode ?? vatCode] as const),
    ),
  )
  const letterOf = (menuItemId: string) => {
    if (!letters.has(menuItemId)) {
      // What has left the menu was sold with its own tax.
      const { item, category } = findDish(venue, menuItemId)
      letters.set(menuItemId, item.vatCode ?? category.vatCode)
    }
    return letters.get(menuItemId)
  }
  const amount = (gross: number, menuItemId?: string) => {
    if (priceBasis === 'gross') return gross
    const letter = menuItemId === undefined ? usualVat : letterOf(menuItemId)
    return roundMoney((gross * 100) / (100 + rateOf(letter ?? usualVat)))
  }
  const line = (one: VisitLine) => amount(lineRevenue(one), one.menuItemId)
  return {
    fields: { priceBasis, priceBasisSwitchable, vatStatus },
    amount,
    line,
    visit: (visit) => sumMoney([...visit.lines.map(line), amount(chargesOf(visit))]),
  }
}
