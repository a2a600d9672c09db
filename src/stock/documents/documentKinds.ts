import { labelText, type LabelKey, type Labels } from '@/core/i18n/labels'
import type { PurchaseDocument, PurchaseDocumentKind } from './records'

interface KindTexts {
  title: LabelKey
  subtitle: LabelKey
  /** Stands before its number wherever a document is named. */
  document: LabelKey
  /** Heads the list of a month. */
  list: LabelKey
  emptyMonth: LabelKey
  /** Begins the name of a month's file. */
  file: string
}

/** All that depends on the kind of a purchase document. */
export const purchaseDocumentKinds: Record<PurchaseDocumentKind, KindTexts> = {
  internal: {
    title: 'MARKET_TITLE',
    subtitle: 'MARKET_SUBTITLE',
    document: 'MARKET_SAVED',
    list: 'MARKET_RECENT',
    emptyMonth: 'MARKET_MONTH_EMPTY',
    file: 'dowody-wewnetrzne',
  },
  rr: {
    title: 'RR_INVOICE_TITLE',
    subtitle: 'RR_INVOICE_SUBTITLE',
    document: 'RR_DOC_LABEL',
    list: 'RR_RECENT',
    emptyMonth: 'RR_MONTH_EMPTY',
    file: 'faktury-rr',
  },
  receipt: {
    title: 'RECEIPT_INTAKE_TITLE',
    subtitle: 'RECEIPT_INTAKE_SUBTITLE',
    document: 'RECEIPT_DOC_LABEL',
    list: 'RECEIPT_RECENT',
    emptyMonth: 'RECEIPT_MONTH_EMPTY',
    file: 'paragony',
  },
  wz: {
    title: 'WZ_INTAKE_TITLE',
    subtitle: 'WZ_INTAKE_SUBTITLE',
    document: 'WZ_DOC_LABEL',
    list: 'WZ_RECENT',
    emptyMonth: 'WZ_MONTH_EMPTY',
    file: 'dostawy-wz',
  },
  invoice: {
    title: 'KSEF_QR_TITLE',
    subtitle: 'KSEF_QR_SUBTITLE',
    document: 'INVOICE_DOC_LABEL',
    list: 'INVOICE_RECENT',
    emptyMonth: 'INVOICE_MONTH_EMPTY',
    file: 'faktury-zakupu',
  },
}

/** The kind that an address asks for (`?mode=wz`); without a known one it is a purchase without papers. */
export function kindOfMode(mode: unknown): PurchaseDocumentKind {
  const known = ['rr', 'receipt', 'wz', 'invoice'] as const
  return known.find((kind) => kind === mode) ?? 'internal'
}

/** "Faktura RR nr 12" */
export function documentName(
  labels: Labels,
  { kind, number }: Pick<PurchaseDocument, 'kind' | 'number'>,
): string {
  return `${labelText(labels, purchaseDocumentKinds[kind].document)} ${number}`
}
