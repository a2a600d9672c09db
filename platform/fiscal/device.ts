/*
 * Guards calls to a venue's printer and describes its state to the two families of endpoints. The
 * checks throw a Refusal, and the one for printing runs the one for reachability first. Both
 * status functions read the same printer state and share lastReceipts, but answer in the shape and
 * units of their own family.
 */
import type { FiscalPrinterStatus, PosnetPrinterState } from '../../src/fiscal/records.ts'
import { Refusal, type StaffCall } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { channelsOf } from '../venue/channels.ts'
import { venueDay, venueTime } from '../venue/clock.ts'
import { settingsOf } from '../venue/settings.ts'
import { printerOf, waitingReceipts } from './printer.ts'

/** Printers are spoken to in one of two ways. */
export const families = [
  { family: 'novitus', base: '/fiscal/device' },
  { family: 'posnet', base: '/fiscal/posnet' },
] as const

/**
 * Taken from the list above through `as const`, so an entry added there widens this type too.
 */
export type Family = (typeof families)[number]['family']

/** What a printer that can't print says itself, by the label that people read. */
const mechanisms: Readonly<Record<string, 'paper' | 'cover'>> = {
  FISCAL_ERR_PAPER: 'paper',
  FISCAL_ERR_MECHANISM: 'cover',
}

/** The venue has a printer of this family, and it answers. */
export function checkReachable({ venue }: Pick<StaffCall, 'venue'>, family: Family) {
  // drawerPrinter can name a brand outside both families, such as 'posnet_emu', and is then
  // refused under either base path.
  const { drawerAvailable, drawerPrinter } = channelsOf(venue)
  if (!drawerAvailable || drawerPrinter !== family) {
    throw new Refusal(409, 'FISCAL_DEVICE_NOT_INSPECTABLE')
  }
  // Only this fault counts as silence. With others, such as missing paper, the status can still be
  // read and tell what is wrong.
  if (printerOf(venue).fault === 'FISCAL_ERR_OFFLINE') {
    throw new Refusal(409, 'FISCAL_DEVICE_UNREACHABLE')
  }
}

/** It can put something on paper now. */
export function checkPrints(call: Pick<StaffCall, 'venue'>, family: Family) {
  checkReachable(call, family)
  const { fault } = printerOf(call.venue)
  // An unconfirmed fault doesn't block printing; the others are refused under their own label.
  // Offline has already been thrown by the check before.
  if (fault && fault !== 'FISCAL_ERR_UNCONFIRMED') throw new Refusal(409, fault)
}

/** As printers and papers write it: "YYYY-MM-DD HH:MM" of the venue's clock. */
export function clockText(venue: Venue, moment: string): string {
  const at = new Date(moment)
  return `${venueDay(venue, at)} ${venueTime(venue, at)}`
}

function lastReceipts(venue: Venue) {
  const { receipts } = printerOf(venue)
  // The printer's own view: the highest number on paper. Numbers are compared as numbers, since as
  // text "999" would come after "2211". The filter makes a new array, so sorting leaves the
  // printer's list in its order.
  const last = receipts
    .filter(({ paper }) => paper)
    .sort((a, b) => Number(a.paper?.no) - Number(b.paper?.no))
    .at(-1)
  // The register's view, which can lag behind: a receipt may be on paper while it still waits here
  // without a number. That case is what makes inSync false.
  const ours = receipts.findLast(({ receiptNo }) => receiptNo)
  return {
    last: last?.paper && { ...last.paper, total: last.total },
    ours: ours && {
      receiptNo: ours.receiptNo,
      total: ours.total,
      createdAt: ours.createdAt,
    },
    inSync: !waitingReceipts(venue).some(({ paper }) => paper),
  }
}

/**
 * paperOut and mechanismError come from one lookup of the fault, so at most one of them is true. A
 * printer that gives no reply shows as busy, with neither.
 */
export function deviceStatus(venue: Venue): FiscalPrinterStatus {
  const { fault = '', fiscal, paperLow } = printerOf(venue)
  const { last, ours, inSync } = lastReceipts(venue)
  return {
    identity: { model: 'Bono Online', firmware: '2.14', supported: true },
    status: {
      online: true,
      paperOut: mechanisms[fault] === 'paper',
      mechanismError: mechanisms[fault] === 'cover',
      busy: fault === 'FISCAL_ERR_NO_REPLY',
      fiscalMode: fiscal,
      paperLow,
    },
    lastReceipt: last
      ? {
          state: 'closed',
          receiptNo: last.no,
          at: clockText(venue, last.at),
          printNo: Number(last.no),
          total: last.total,
        }
      : null,
    ours,
    inSync,
    logoWidth: 384,
  }
}

/** The venue's name and address, as they should stand above each receipt; "&b" makes a line bold. */
export function plannedHeader(venue: Venue): string {
  const { name, street, postalCode, city, nip } = settingsOf(venue)
  const lines = [name, street, `${postalCode ?? ''} ${city ?? ''}`.trim(), nip && `NIP ${nip}`]
  // "&" starts a format code, so one within a name is doubled: "Fish & Chips" becomes "Fish &&
  // Chips". Missing parts turn into empty arrays and vanish, so the first part present gets the
  // bold mark.
  const [first = '', ...others] = lines.flatMap((line) => line?.replaceAll('&', '&&') || [])
  return [`&b${first}`, ...others].join('\n')
}

/**
 * Here the paper or cover problem is one value, null when there is none, and the last total is in
 * whole grosze: 76 becomes 7600.
 */
export function posnetState(venue: Venue): PosnetPrinterState {
  const { fault = '', fiscal, paperLow, header } = printerOf(venue)
  const { last, ours, inSync } = lastReceipts(venue)
  return {
    model: 'Thermal XL2 Online',
    version: '1.03',
    mechanism: mechanisms[fault] ?? null,
    ready: fault !== 'FISCAL_ERR_NO_REPLY',
    fiscal,
    paperLow,
    last: last && {
      open: false,
      receiptNo: last.no,
      at: clockText(venue, last.at),
      printNo: Number(last.no),
      totalGrosze: Math.round(last.total * 100),
    },
    ours,
    inSync,
    graphicWidth: 432,
    header,
  }
}
