import type { StockTransfer } from '../transfers/records'
import type { TransferRow } from '../transfers/transferPlan'

/** How goods came in without an order: from the market, a farmer, a shop, a van or by invoice. */
export type PurchaseDocumentKind = 'internal' | 'rr' | 'receipt' | 'wz' | 'invoice'

export type PriceBasis = 'net' | 'gross'

/** A document that brought goods. Amounts are in złoty. */
export interface PurchaseDocument {
  id: string
  /** Runs by kind. */
  number: string
  kind: PurchaseDocumentKind
  /** Begins with YYYY-MM-DD. */
  purchasedAt: string
  /** Where the goods were bought; of a delivery note and an invoice, the seller's own number. */
  place: string | null
  sellerName: string | null
  supplierId: string | null
  farmerId: string | null
  farmer?: Farmer | null
  buyer?: FarmerBuyer | null
  /** The invoice that it books, or the one that settled this delivery. */
  ksefInvoiceId: string | null
  ksefInvoiceNumber?: string | null
  /** What the lines were read from. */
  rawText: string
  total: number
  /** Null on documents without VAT. */
  netTotal: number | null
  vatTotal: number | null
  grossTotal: number | null
  /** What the farmer gets, and the flat-rate refund in it. */
  totalDue?: number
  rrRefund?: number
  /** Of an invoice that isn't in złoty, with the rate at which it was booked. */
  currency?: string
  fxRate?: number
  issueDate?: string
  createdAt: string
  createdByUserId: string
  withdrawnAt?: string | null
  withdrawnByName?: string | null
  lines: PurchaseDocumentLine[]
}

export interface PurchaseDocumentLine {
  id: string
  name: string
  qty: number
  /** As the document has it. */
  unit: string | null
  unitPrice: number | null
  total: number | null
  /** The stock card; without one the line is only a cost. */
  productId: string | null
  vatRate: number | null
  /** "rr7", "none", "zw", "np", "oo", or the letter of a rate. */
  vatCode: string | null
  /** The document named no rate. */
  vatAssumed?: boolean
  priceBasis?: PriceBasis
  lineNet: number | null
  lineVat: number | null
  lineGross: number | null
}

/** A document as its form sends it. */
export interface PurchaseDocumentInput {
  kind: PurchaseDocumentKind
  place?: string | null
  sellerName?: string | null
  /** Missing: today. */
  purchasedAt?: string | null
  farmerId?: string | null
  supplierId?: string | null
  newSupplier?: { name: string | null; nip: string | null }
  ksefInvoiceId?: string | null
  rawText?: string
  pricesAre?: PriceBasis
  /** Its goods are on stock already. */
  sameDeliveryAsOrderId?: string | null
  confirmWarnings?: boolean
  lines: PurchaseLineInput[]
}

export interface PurchaseLineInput {
  name: string
  qty: number
  unit: string | null
  unitPrice: number | null
  total: number | null
  productId: string | null
  /** A number, or a text as it was read: "23%", "A", "zw". */
  vatRate: number | string | null
  /** In the card's unit, where the document has another. */
  stockQty?: number
}

/** A quantity or a price far from the usual one. */
export interface IntakeWarning {
  kind: 'qty' | 'price'
  lineIndex: number
  name: string
  value: number
  unit: string
  usual: number
  /** What the document says, as a text. */
  doc: string
}

/** What was read from the head of a document. */
export interface IntakeDocumentHead {
  store?: string | null
  date?: string | null
  total?: number | null
  docNumber?: string | null
  supplierId?: string | null
  supplierName?: string | null
  nip?: string | null
  supplierOptions?: { id: string; name: string }[]
  ksefId?: string | null
  grossTotal?: number | null
  currency?: string | null
  supplierCreated?: boolean
  /** "KOR": it corrects another invoice. */
  invoiceType?: string | null
}

/** A line as it was read, with the card that it probably means. */
export interface ReadLine {
  name: string
  qty: number
  unit?: string | null
  unitPrice?: number | null
  total?: number | null
  vatRate?: number | string | null
  suggestedProductId?: string | null
  packMismatch?: PackMismatch | null
}

/** The card's pack holds another amount than the document's. */
interface PackMismatch {
  cardPer: number
  cardUnit: string
  docPer: number
  docUnit: string
}

export interface ReceiptReading {
  receipt: IntakeDocumentHead
  lines: ReadLine[]
  rawText: string
}

export interface InvoiceLoadResult {
  status: 'loaded' | 'needs' | 'already'
  /** Why the invoice can't be fetched yet. */
  reason?: 'NO_QR' | 'REJECTED' | 'DATA'
  draft?: { qrUrl?: string; invoiceNumber?: string | null; grossTotal?: number | null }
  receipt?: IntakeDocumentHead
  /** The document that booked it before. */
  already?: Pick<PurchaseDocument, 'kind' | 'number' | 'purchasedAt'>
  /** The supplier's deliveries that wait for an invoice. */
  openWz?: Pick<PurchaseDocument, 'id' | 'number' | 'place' | 'purchasedAt'>[]
  lines?: ReadLine[]
}

/** An invoice that may settle a delivery. */
export interface WzInvoiceCandidate {
  id: string
  invoiceNumber: string
  issueDate?: string | null
  grossTotal?: number | null
}

export interface ReceivedOrderMatch {
  id: string
  supplierName: string | null
  receivedAt: string
}

/** What of a document can still be passed on to other venues, and what has been. */
export interface PurchaseTransfers {
  rows: TransferRow[]
  transfers: StockTransfer[]
}

/** A private farmer without VAT, for whom the venue writes the invoices. */
export interface Farmer {
  id: string
  name: string
  address: string
  taxIdType: 'nip' | 'pesel'
  taxId: string
  bankAccount: string
  phone: string
  /** Of a standing agreement. */
  agreementDate: string | null
  agreementSubject: string | null
  /** The farmer's one declaration in place of one on every invoice. */
  declarationDate: string | null
  declarationSigned: boolean
}

export interface FarmerInput {
  name?: string
  address?: string
  taxId?: string
  bankAccount?: string
  phone?: string
  active?: boolean
  agreementDate?: string | null
  agreementSubject?: string | null
  declarationDate?: string | null
  declarationSigned?: boolean
}

/** The venue's company, as documents name it. */
export interface FarmerBuyer {
  name: string
  address: string
  nip: string
}
