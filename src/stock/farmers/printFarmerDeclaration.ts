/*
 * Builds the HTML of a farmer's declaration and hands it to openCopies as one body, with one
 * caption for the buyer's original and one for the supplier's copy. The agreement is optional, and
 * its sentence appears only if its date or its subject is known. The optional window is passed
 * through as it came.
 */
import { escapeHtml } from '../../device/print/documentText'
import {
  boldDay,
  farmerParties,
  farmerSignature,
  framedStatement,
  openCopies,
  signatureLines,
  type BuyerParty,
  type FarmerParty,
} from './farmerDocument'

interface FarmerDeclarationDoc {
  farmer: FarmerParty
  buyer: BuyerParty
  /** YYYY-MM-DD */
  agreementDate?: string | null
  agreementSubject?: string | null
  /** The day on which it was written. */
  date: string
}

/** A farmer says once, for as long as an agreement runs, that they sell without VAT. */
export function printFarmerDeclaration(
  { farmer, buyer, agreementDate, agreementSubject, date }: FarmerDeclarationDoc,
  printLabel?: string,
  openedWindow?: Window | null,
) {
  // An empty string counts as missing, like null. With a date alone the sentence ends after the
  // day, with a subject alone it starts "Umowa, przedmiot: …".
  const made = agreementDate ? ` zawarta dnia ${boldDay(agreementDate)}` : ''
  const subject = agreementSubject ? `, przedmiot: <b>${escapeHtml(agreementSubject)}</b>` : ''
  // The parts are joined without a separator, so each must be finished HTML; free text is escaped
  // before it gets here.
  const body = [
    '<div class="head"><div><h1>Oświadczenie dostawcy produktów rolnych</h1>',
    '<p>art. 116 ust. 4 ustawy o podatku od towarów i usług — oświadczenie składane jednorazowo w okresie obowiązywania umowy</p></div>',
    `<div class="meta">Data sporządzenia: ${boldDay(date)}</div></div>`,
    farmerParties(farmer, buyer),
    made || subject ? `<p>Umowa${made}${subject}.</p>` : '',
    framedStatement('Oświadczenie'),
    signatureLines([farmerSignature]),
  ]
  openCopies(
    'Oświadczenie rolnika ryczałtowego',
    ['Oryginał — dla nabywcy', 'Kopia — dla dostawcy'],
    body.join(''),
    printLabel,
    openedWindow,
  )
}
