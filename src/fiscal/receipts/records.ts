import type { FiscalReceipt, ReceiptLine } from '../records'

type OnPaper = Pick<
  FiscalReceipt,
  | 'id'
  | 'number'
  | 'total'
  | 'createdAt'
  | 'receiptNo'
  | 'status'
  | 'errorKey'
  | 'errorMessage'
  | 'canCopy'
  | 'buyerNip'
>

interface PrintedLine extends Pick<
  ReceiptLine,
  'name' | 'qty' | 'unitPrice' | 'discount' | 'value' | 'vatCode'
> {
  /** Of a surcharge; one on the row before it is of the kind "line". */
  markup?: string
}

/** A receipt as it was printed. */
export interface FiscalReceiptSpec extends OnPaper {
  buyerName?: string
  issuedByName?: string
  items: PrintedLine[]
  vatBreakdown: { code: string; net: number; vat: number; gross: number }[]
  /** There is a picture of it, since it never was on paper. */
  hasImage: boolean
}
