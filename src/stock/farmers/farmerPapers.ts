/*
 * Bridges the farmer's record and the printed papers: it reduces the record to the party that
 * papers name and starts the printing of the declaration.
 */
import type { Labels } from '@/core/i18n/labels'
import type { FarmerParty } from '@/stock/farmers/farmerDocument'
import { printFarmerDeclaration } from '@/stock/farmers/printFarmerDeclaration'
import type { Farmer, FarmerBuyer } from '../documents/records'

/**
 * Whatever isn't `nip` is labelled PESEL.
 */
export function taxIdLabel({ taxIdType }: Pick<Farmer, 'taxIdType'>): string {
  return taxIdType === 'nip' ? 'NIP' : 'PESEL'
}

export function farmerParty(farmer: Farmer): FarmerParty {
  const { name, address, taxId } = farmer
  return { name, address, taxLabel: taxIdLabel(farmer), taxId }
}

/** Without a day there is no declaration to print. */
export function printDeclaration(
  labels: Labels,
  farmer: Farmer,
  buyer: FarmerBuyer,
  openedWindow?: Window | null,
) {
  const { agreementDate, agreementSubject, declarationDate: date } = farmer
  // A window passed in is left as it is then, and remains the caller's to close.
  if (!date) return
  printFarmerDeclaration(
    { farmer: farmerParty(farmer), buyer, agreementDate, agreementSubject, date },
    labels.PRINT_PDF,
    openedWindow,
  )
}
