import businessPaperStyle from '../../device/print/businessPaper.css?inline'
import { partyBoxes } from '../../device/print/documentHead'
import { escapeHtml, isoDateToDotted } from '../../device/print/documentText'
import farmerDocumentStyle from './farmerDocument.css?inline'
import { openPrintable } from '../../device/print/openPrintable'

/*
 * Papers for buying from a farmer without VAT. What they say is Polish law, so they are in Polish
 * whatever the page's language.
 */

export interface FarmerParty {
  name: string
  address: string
  /** "NIP" or "PESEL". */
  taxLabel: string
  taxId: string
}

export interface BuyerParty {
  name: string
  address: string
  nip: string
}

const flatRateStatement =
  'Oświadczam, że jestem rolnikiem ryczałtowym zwolnionym od podatku od towarów i usług na podstawie art. 43 ust. 1 pkt 3 ustawy o podatku od towarów i usług.'

export const farmerSignature = 'czytelny podpis dostawcy (rolnika)'

/** A day as papers write it, in bold. */
export function boldDay(day: string): string {
  return `<b>${escapeHtml(isoDateToDotted(day))}</b>`
}

export function farmerParties(farmer: FarmerParty, buyer: BuyerParty): string {
  return partyBoxes([
    {
      title: 'Dostawca (rolnik ryczałtowy)',
      lines: [farmer.name, farmer.address, farmer.taxId && `${farmer.taxLabel}: ${farmer.taxId}`],
    },
    { title: 'Nabywca', lines: [buyer.name, buyer.address, buyer.nip && `NIP: ${buyer.nip}`] },
  ])
}

export function signatureLines(captions: readonly string[]): string {
  return `<div class="signs">${captions.map((caption) => `<div>${escapeHtml(caption)}</div>`).join('')}</div>`
}

export function framedStatement(heading: string): string {
  return `<div class="statement"><h2>${escapeHtml(heading)}</h2>${escapeHtml(flatRateStatement)}</div>`
}

/** Both parties get the same page, each with its own caption. */
export function openCopies(
  title: string,
  captions: readonly string[],
  body: string,
  printLabel?: string,
  openedWindow?: Window | null,
) {
  const copies = captions.map(
    (caption) => `<div class="copy"><p class="caption">${escapeHtml(caption)}</p>${body}</div>`,
  )
  openPrintable(
    title,
    copies.join(''),
    businessPaperStyle + farmerDocumentStyle,
    printLabel,
    openedWindow,
  )
}
