import type { LabelKey } from '@/core/i18n/labels'
import type { PriceBasis, PurchaseDocumentKind } from './records'

interface DocumentKind {
  title: LabelKey
  subtitle: LabelKey
  /** Stands before the document's number. */
  document: LabelKey
  /** The heading of the month's documents. */
  recent: LabelKey
  emptyMonth: LabelKey
  /** What the accountant's file is called, before its month. */
  fileName: string
  /** What the form's prices are; a delivery note's are marked there. Without one, VAT plays no part. */
  basis?: PriceBasis
  /** Whether each line has a VAT rate of its own. */
  hasRates: boolean
}

/** Everything that differs by how goods were bought. */
export const purchaseDocumentKinds: Readonly<Record<PurchaseDocumentKind, DocumentKind>> = {
  internal: {
    title: 'MARKET_TITLE',
    subtitle: 'MARKET_SUBTITLE',
    document: 'MARKET_SAVED',
    recent: 'MARKET_RECENT',
    emptyMonth: 'MARKET_MONTH_EMPTY',
    fileName: 'dowody-wewnetrzne',
    hasRates: false,
  },
  rr: {
    title: 'RR_INVOICE_TITLE',
    subtitle: 'RR_INVOICE_SUBTITLE',
    document: 'RR_DOC_LABEL',
    recent: 'RR_RECENT',
    emptyMonth: 'RR_MONTH_EMPTY',
    fileName: 'faktury-rr',
    basis: 'net',
    hasRates: false,
  },
  receipt: {
    title: 'RECEIPT_INTAKE_TITLE',
    subtitle: 'RECEIPT_INTAKE_SUBTITLE',
    document: 'RECEIPT_DOC_LABEL',
    recent: 'RECEIPT_RECENT',
    emptyMonth: 'RECEIPT_MONTH_EMPTY',
    fileName: 'paragony',
    basis: 'gross',
    hasRates: true,
  },
  wz: {
    title: 'WZ_INTAKE_TITLE',
    subtitle: 'WZ_INTAKE_SUBTITLE',
    document: 'WZ_DOC_LABEL',
    recent: 'WZ_RECENT',
    emptyMonth: 'WZ_MONTH_EMPTY',
    fileName: 'dostawy-wz',
    basis: 'net',
    hasRates: true,
  },
  invoice: {
    title: 'KSEF_QR_TITLE',
    subtitle: 'KSEF_QR_SUBTITLE',
    document: 'INVOICE_DOC_LABEL',
    recent: 'INVOICE_RECENT',
    emptyMonth: 'INVOICE_MONTH_EMPTY',
    fileName: 'faktury-zakupu',
    basis: 'net',
    hasRates: true,
  },
}

/** The kind that an address names; without a known one it is a purchase without an invoice. */
export function kindOfMode(mode: unknown): PurchaseDocumentKind {
  return mode === 'rr' || mode === 'receipt' || mode === 'wz' || mode === 'invoice'
    ? mode
    : 'internal'
}
