/*
 * Writes an invoice and its confirmation as XML text. Values pass through element, which escapes
 * them, so a name with an ampersand can't break the document; the enclosing tags are written by
 * hand and have to be kept in pairs. The receipt's lines come as a separate argument because the
 * invoice doesn't carry them.
 */
import type { KsefSalesInvoice } from '../../../src/fiscal/invoices/records.ts'
import type { VenueSettings } from '../../../src/venue/records.ts'
import type { StoredReceiptLine } from '../receiptRecord.ts'

const escapes: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
}

function element(name: string, content: string | number | null | undefined): string {
  // A missing value gives an empty element, not the word "null". All signs are replaced in one
  // pass, so the ampersand of a fresh escape isn't escaped again.
  const text = String(content ?? '').replace(/[&<>"]/g, (sign) => escapes[sign] ?? sign)
  return `<${name}>${text}</${name}>`
}

const head = '<?xml version="1.0" encoding="UTF-8"?>\n'

export function invoiceXml(
  seller: VenueSettings,
  invoice: KsefSalesInvoice,
  lines: readonly StoredReceiptLine[],
): string {
  const rows = lines.map(({ name, qty, value }) =>
    [
      '<Wiersz>',
      element('Nazwa', name),
      element('Ilosc', qty),
      element('Brutto', value),
      '</Wiersz>',
    ].join(''),
  )
  // The seller's trade name stands in when there is no legal name.
  return [
    `${head}<Faktura>`,
    element('Numer', invoice.invoiceNumber),
    element('Sprzedawca', seller.legalName ?? seller.name),
    element('SprzedawcaNIP', seller.nip),
    element('Nabywca', invoice.buyerName),
    element('NabywcaNIP', invoice.buyerNip),
    ...rows,
    element('Netto', invoice.netTotal),
    element('VAT', invoice.vatTotal),
    element('Brutto', invoice.grossTotal),
    '</Faktura>',
  ].join('\n')
}

/** The state's word that it has the invoice. */
export function confirmationXml({ invoiceNumber, ksefNumber }: KsefSalesInvoice): string {
  return [
    `${head}<Potwierdzenie>`,
    element('Numer', invoiceNumber),
    element('NumerKSeF', ksefNumber),
    '</Potwierdzenie>',
  ].join('\n')
}
