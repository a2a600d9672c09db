/** The venue's way into the state's system of e-invoices (KSeF). Without a source there is none. */
export interface KsefAccess {
  /** "venue": by a token that the owner pasted; "platform": by the platform's own. */
  source?: 'venue' | 'platform'
  /** Its last characters; the token itself never comes back. */
  tokenTail?: string
  verifiedAt?: string
  /** The tax number it was made for, when the venue has another one now. */
  otherNip?: string
}

export interface KsefStatus {
  /** Invoices can be sent. */
  configured: boolean
  /** Who writes the invoices for receipts with a buyer's tax number. */
  invoiceIssuer?: 'accountant' | 'morenta'
  access: KsefAccess | null
  nip?: string | null
}

interface InvoiceTotals {
  netTotal: number | null
  vatTotal: number | null
  grossTotal: number | null
  /** A code; złoty without one. */
  currency?: string | null
}

export interface KsefPurchaseInvoice extends InvoiceTotals {
  id: string
  invoiceNumber?: string | null
  ksefNumber?: string | null
  sellerName: string
  sellerNip?: string | null
  issueDate: string
  paymentDue?: string | null
  /** "received" into the store; "ignored": it has nothing to do with the store. */
  status: 'new' | 'received' | 'ignored'
  /** Only of a single invoice. */
  lines?: KsefInvoiceLine[]
}

export interface KsefInvoiceLine {
  id: string
  lineNo: number
  name: string
  qty: number | null
  unit?: string | null
  netValue: number | null
  /** In percent, or a word for an exemption. */
  vatRate?: number | string | null
}

/** A receipt with a buyer's tax number that waits for an invoice, or has one from elsewhere. */
export interface KsefReceiptCandidate {
  receiptId: string
  number: number
  createdAt: string
  buyerNip: string
  totalGrosze: number
}

export interface KsefSalesInvoice extends InvoiceTotals {
  id: string
  invoiceNumber: string
  /** Once it is accepted. */
  ksefNumber?: string | null
  status: 'pending' | 'accepted' | 'rejected' | 'error'
  /** A label's key, a failure's code, or the state's own words. */
  statusDescription?: string | null
  buyerName: string
  buyerNip: string
  createdAt: string
}
