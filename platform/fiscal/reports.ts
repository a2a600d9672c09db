/*
 * Sets the printer's totals against the system's and closes the day of sales. The printer's side
 * counts what came out on paper since closedAt; the system's side counts the receipts of the
 * business day, printed or not. closeDay moves closedAt forward, and with it the totals, the
 * report check and the test for sales start from nothing. The main endpoints are made once for
 * each family of printers, with that family's own checks.
 */
import type { FiscalReportCheck, FiscalTotals } from '../../src/fiscal/reports/records.ts'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import { Refusal, staff, type Endpoint } from '../server/endpoint.ts'
import type { Venue } from '../server/world.ts'
import { businessDay } from '../venue/clock.ts'
import { hoursStatus, openMinutesToday } from '../venue/openingHours.ts'
import { workingDayOf } from '../venue/workingDay.ts'
import {
  checkPrints,
  checkReachable,
  deviceStatus,
  families,
  posnetState,
  type Family,
} from './device.ts'
import { printedSinceReport, printerOf, receiptsOfDay } from './printer.ts'
import type { Receipt } from './receiptRecord.ts'
import { fiscalManagers } from './rights.ts'
import { grossByLetter, rateOf } from './vat.ts'

const takings = (receipts: readonly Receipt[]) => ({
  total: sumMoney(receipts.map(({ total }) => total)),
  receipts: receipts.length,
  byLetter: grossByLetter(receipts),
})

function totalsOf(venue: Venue, family: Family): FiscalTotals {
  // With sales of 100 and 50, the second still waiting, the printer has 100 and the system 150, so
  // the difference is -50.
  const printer = takings(printedSinceReport(venue))
  const system = takings(receiptsOfDay(venue))
  const rateText = (rate: number) => rate.toFixed(2).replace('.', ',')
  return {
    printer: {
      ...printer,
      byLetter: printer.byLetter.map(({ letter, gross }) => {
        // Posnet gets the rate as text with a comma, so 8 becomes "8,00"; other families get what
        // rateOf returns.
        const rate = rateOf(letter)
        return { letter, rate: family === 'posnet' ? rateText(rate) : rate, gross }
      }),
      uniqueNumber: 'ZZZ 2701004417',
      fiscal: printerOf(venue).fiscal,
    },
    system,
    difference: roundMoney(printer.total - system.total),
  }
}

function reportCheck(venue: Venue): FiscalReportCheck {
  const { status, until } = hoursStatus(venue)
  // Once the crew has ended the day, nothing more is sold, however long the doors may be open.
  const open = status === 'open' && workingDayOf(venue).open
  return {
    open,
    until: open ? until : undefined,
    sales: printedSinceReport(venue).length > 0,
    openMinutesToday: openMinutesToday(venue),
  }
}

function checkSales(venue: Venue) {
  // The shift report asks this too but leaves closedAt alone, so it can be repeated during the
  // day.
  if (printedSinceReport(venue).length === 0) {
    throw new Refusal(409, 'FISCAL_DEVICE_NOTHING_TO_REPORT')
  }
}

/** Closes the day of sales: the printer's totals begin anew. */
function closeDay(venue: Venue) {
  const printer = printerOf(venue)
  const today = businessDay(venue)
  // Tested before the sales: right after a report there is usually nothing new on paper, and the
  // answer would otherwise be that there is nothing to report.
  if (printer.reportedDay === today) throw new Refusal(409, 'FISCAL_DEVICE_REPORT_ALREADY_DONE')
  checkSales(venue)
  // Both change together and only once the checks have passed, so a refused report leaves the day
  // open. Paper that comes out from this moment on belongs to the next report.
  Object.assign(printer, { reportedDay: today, closedAt: new Date() })
}

function checkPeriod({ from, to }: { from?: unknown; to?: unknown }) {
  const isDay = (value: unknown) => /^\d{4}-\d{2}-\d{2}$/.test(String(value))
  // Days written as year, month and day sort as text in the order of time, so no dates need to be
  // parsed. A period of a single day is allowed; a missing end becomes "undefined" and fails the
  // pattern.
  if (!isDay(from) || !isDay(to) || String(from) > String(to)) {
    throw new Refusal(400, 'FISCAL_REPORT_RANGE')
  }
}

export const reportEndpoints: Endpoint[] = [
  staff('GET', '/fiscal/device', (call) => {
    checkReachable(call, 'novitus')
    return deviceStatus(call.venue)
  }),

  staff('GET', '/fiscal/posnet', (call) => {
    checkReachable(call, 'posnet')
    return posnetState(call.venue)
  }),

  ...families.flatMap(({ family, base }) => [
    fiscalManagers('GET', `${base}/totals`, (call) => {
      checkReachable(call, family)
      return totalsOf(call.venue, family)
    }),

    fiscalManagers('GET', `${base}/report-check`, (call) => {
      checkReachable(call, family)
      return reportCheck(call.venue)
    }),

    fiscalManagers('POST', `${base}/daily-report`, (call) => {
      // Stands before closeDay, so that a refusal by the device leaves the totals as they were.
      checkPrints(call, family)
      closeDay(call.venue)
    }),

    fiscalManagers('POST', `${base}/reports/shift`, (call) => {
      checkPrints(call, family)
      checkSales(call.venue)
    }),

    fiscalManagers<{ from?: unknown; to?: unknown }>('POST', `${base}/reports/periodic`, (call) => {
      // The period is looked at only after the device check, and the sales don't matter here: a
      // period without any is accepted.
      checkPrints(call, family)
      checkPeriod(call.body)
    }),
  ]),

  fiscalManagers('POST', '/fiscal/posnet/reports/cash-state', (call) =>
    checkPrints(call, 'posnet'),
  ),
]
