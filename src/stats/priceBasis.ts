import type { Labels } from '@/core/i18n/labels'
import type { NetworkReport, StatsReport, VatStatus } from './records'
import type { TabReport } from './tabReports'

/** How the amounts that are shown are to be read; nothing where a tab has none of that kind. */
export function basisSource(shown: TabReport | undefined): StatsReport | undefined {
  const report = shown && pricedReport(shown)
  return report?.priceBasis ? report : undefined
}

function pricedReport(shown: TabReport): StatsReport | undefined {
  switch (shown.tab) {
    case 'sales':
    case 'menu':
    case 'variance':
    case 'labor':
      return shown.report
    case 'control':
      return shown.report.discounts
    case 'network':
      return { ...shown.report, vatStatus: networkVatStatus(shown.report) }
    default:
      return undefined
  }
}

/** One venue of whose company nobody knows anything makes the whole comparison doubtful. */
function networkVatStatus({ venues }: NetworkReport): VatStatus {
  if (venues.some((venue) => venue.priceBasisSwitchable && !venue.vatStatus)) return null
  const without = venues.find(({ vatStatus }) => isWithoutVat(vatStatus))
  return without?.vatStatus ?? 'active'
}

function isWithoutVat(status: VatStatus | undefined): boolean {
  return status === 'exempt' || status === 'notregistered'
}

export function basisNote(labels: Labels, source: StatsReport | undefined): string {
  if (!source) return ''
  if (source.priceBasisSwitchable) {
    return source.priceBasis === 'net' ? labels.STATS_BASIS_NET_NOTE : labels.STATS_BASIS_GROSS_NOTE
  }
  return isWithoutVat(source.vatStatus) ? labels.STATS_BASIS_NO_VAT : labels.STATS_BASIS_GROSS_ONLY
}

/** A venue without VAT, whose amounts can't be net as those of the others are. */
export function isGrossAmongNet(report: NetworkReport, venue: StatsReport): boolean {
  return report.priceBasis === 'net' && venue.priceBasis === 'gross'
}
