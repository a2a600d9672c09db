/*
 * Gathers a venue's records into CSV files with Polish headings, either for one month or from a
 * first day until today. Both ways go through bookFiles, which works out the days once and hands
 * the same cash reports and receipts to the files built from them, so that these agree with each
 * other. Corrections, purchases, losses and invoices are picked from their own books by date
 * instead. The archive adds the menu, recipes, stock and crew as they stand now.
 */
import { csvTable } from '../../src/core/csv.ts'
import { roundMoney, sumMoney } from '../../src/core/money.ts'
import { monthRangeOf } from '../../src/core/time/days.ts'
import type { CashReport } from '../../src/fiscal/cash/records.ts'
import { cashReport } from '../fiscal/cashReport.ts'
import { correctionsOf } from '../fiscal/correctionBook.ts'
import { salesOf } from '../fiscal/invoices/sales.ts'
import { receiptsOfDay } from '../fiscal/printer.ts'
import type { Receipt } from '../fiscal/receiptRecord.ts'
import { grossByLetter, rateOf, taxIn } from '../fiscal/vat.ts'
import { menuOf } from '../menu/menu.ts'
import { dishRecipesOf } from '../recipes/recipes.ts'
import { namedLines } from '../recipes/recipeBook.ts'
import type { Venue, World } from '../server/world.ts'
import { crewOf } from '../staff/crew.ts'
import { worktimeTimesheet } from '../staff/worktime/timesheets.ts'
import { activeCards } from '../stock/cards.ts'
import { documentsOf, documentView } from '../stock/documents/book.ts'
import { writeOffsOf } from '../stock/writeOffs.ts'
import { businessDay, dayLater, venueDay, venueTime } from '../venue/clock.ts'

export interface PackageFile {
  name: string
  text: string
}

/** Whose data it is. */
export interface Books {
  world: World
  venue: Venue
}

/**
 * Null and undefined are allowed because records may lack a value, such as the card takings of a
 * day without any.
 */
type Cell = string | number | null | undefined

/**
 * Cells must come in the order of the headers; nothing here matches them by name.
 */
const file = (name: string, headers: readonly string[], rows: Cell[][]): PackageFile => ({
  name: `${name}.csv`,
  text: csvTable(headers, rows),
})

const sources = { table: 'sala', counter: 'lada', takeout: 'na wynos' }
const methods = { cash: 'gotówka', card: 'karta' }
const refunds = { ...methods, transfer: 'przelew', none: 'bez zwrotu' }
const reasons = { return: 'zwrot', complaint: 'reklamacja', mistake: 'pomyłka' }

/**
 * Both ends are included, and a start after the end gives an empty list. Days are YYYY-MM-DD, so
 * comparing them as text puts them in date order: 2027-02-27 to 2027-03-01 gives three days.
 */
function daysOf(from: string, to: string): string[] {
  const days: string[] = []
  for (let day = from; day <= to; day = dayLater(day, 1)) days.push(day)
  return days
}

/** Each day as its cash report has it. */
function takingsFile(reports: readonly CashReport[]): PackageFile {
  const headers = ['Dzień', 'Paragony', 'Gotówka', 'Karta', 'Razem', 'Zwroty na kartę', 'Napiwki']
  const rows = reports.map(({ date, totals, refundedCashless, tips }) => [
    date,
    totals.count,
    totals.byMethod['cash']?.amount,
    totals.byMethod['card']?.amount,
    totals.amount,
    refundedCashless,
    tips?.total,
  ])
  return file('utarg-dzienny', headers, rows)
}

function paymentsFile(reports: readonly CashReport[]): PackageFile {
  // Both methods get a row even if nobody paid that way; the count is then 0.
  const rows = (['cash', 'card'] as const).map((method) => {
    // A day without this method yields an empty list, which flatMap drops, so the sums below meet
    // real entries only.
    const days = reports.flatMap(({ totals }) => totals.byMethod[method] ?? [])
    const count = days.reduce((sum, day) => sum + day.count, 0)
    return [methods[method], count, sumMoney(days.map(({ amount }) => amount))]
  })
  return file('platnosci', ['Metoda', 'Paragony', 'Kwota'], rows)
}

function receiptsFile(venue: Venue, receipts: readonly Receipt[]): PackageFile {
  const headers = [
    'Numer',
    'Nr fiskalny',
    'Dzień',
    'Godzina',
    'Sprzedaż',
    'Metoda',
    'NIP',
    'Brutto',
  ]
  // A mixed payment is asked for first, because the table of methods has words for cash and card
  // only.
  const rows = receipts.map((receipt) => {
    const soldAt = new Date(receipt.createdAt)
    return [
      receipt.number,
      receipt.receiptNo,
      venueDay(venue, soldAt),
      venueTime(venue, soldAt),
      sources[receipt.source],
      receipt.method === 'mixed' ? 'gotówka i karta' : methods[receipt.paidMethod],
      receipt.buyerNip,
      receipt.total,
    ]
  })
  return file('paragony', headers, rows)
}

/** What went back to guests: the receipts themselves stay as they were printed. */
function correctionsFile(venue: Venue, isMeant: (day: string) => boolean): PackageFile {
  // Each correction gives one row or none: flatMap drops the empty list of those outside the
  // range. The business day both decides that and fills the first column.
  const rows = correctionsOf(venue).flatMap((one) => {
    const { documentRef, kind, reason, refundMethod, vatGrosze, grossGrosze } = one
    const day = businessDay(venue, new Date(one.createdAt))
    // The book keeps whole grosze and the file shows złoty: 12345 becomes 123.45.
    const amounts = [vatGrosze / 100, grossGrosze / 100]
    const words = [documentRef, reasons[kind], reason, refunds[refundMethod]]
    return isMeant(day) ? [[day, ...words, ...amounts]] : []
  })
  const headers = ['Dzień', 'Dokument', 'Rodzaj', 'Powód', 'Zwrot', 'VAT', 'Brutto']
  return file('korekty', headers, rows)
}

function taxFile(receipts: readonly Receipt[]): PackageFile {
  // One row for each tax letter. Tax is taken out of the summed gross, not receipt by receipt, and
  // net is what remains: gross 123 with tax 23 leaves 100. The rounding removes traces of decimal
  // subtraction, as in 0.3 - 0.1.
  const rows = grossByLetter(receipts).map(({ letter, gross }) => {
    const tax = taxIn(gross, letter)
    return [letter, rateOf(letter), roundMoney(gross - tax), tax, gross]
  })
  return file('sprzedaz-vat', ['Stawka', '%', 'Netto', 'VAT', 'Brutto'], rows)
}

/** Whoever worked, each day from when to when, as the timesheets of these months have it. */
function worktimeFile({ world, venue }: Books, months: readonly string[]): PackageFile {
  // A missing moment becomes an empty cell, so a day without a clock-out still gets its row.
  const clock = (moment?: string | null) => (moment ? venueTime(venue, new Date(moment)) : '')
  const rows = months.flatMap((month) => {
    const query = new URLSearchParams({ month })
    // The timesheet takes its month from a query, as an endpoint would get it, so one is made up
    // here. It is asked for by whole months, and its days aren't narrowed to the range of the
    // package.
    const { staff } = worktimeTimesheet({ world, venue, query })
    // After a person's days comes their total for the month, with the month in the day column and
    // "razem" in place of the end time. With several months, each person has one total in each.
    return staff.flatMap(({ name, days, hours }) => [
      ...days.map(({ day, inAt, outAt, hours: worked }) => {
        return [name, day, clock(inAt), clock(outAt), worked]
      }),
      [name, month, '', 'razem', hours],
    ])
  })
  return file('czas-pracy', ['Osoba', 'Dzień', 'Od', 'Do', 'Godziny'], rows)
}

function goodsFiles(venue: Venue, isMeant: (day: string) => boolean): PackageFile[] {
  // Withdrawn documents are left out, and the others are picked by the date written in
  // purchasedAt, with no conversion to the venue's clock.
  const purchases = documentsOf(venue)
    .filter(({ purchasedAt, withdrawnAt }) => !withdrawnAt && isMeant(purchasedAt.slice(0, 10)))
    .map((document) => documentView(venue, document))
  // Losses go by the business day, the same that their first column shows, while invoices below go
  // by venueDay.
  const losses = writeOffsOf(venue).filter(({ createdAt }) =>
    isMeant(businessDay(venue, new Date(createdAt))),
  )
  const invoices = salesOf(venue).invoices.filter(({ createdAt }) =>
    isMeant(venueDay(venue, new Date(createdAt))),
  )
  // Purchases take the place where there is no seller's name, and the plain total where there is
  // no gross one. Only null and undefined fall back, so a gross of 0 stays 0.
  return [
    file(
      'faktury',
      ['Numer', 'Numer KSeF', 'Nabywca', 'NIP', 'Netto', 'VAT', 'Brutto'],
      invoices.map((one) => [
        one.invoiceNumber,
        one.ksefNumber,
        one.buyerName,
        one.buyerNip,
        one.netTotal,
        one.vatTotal,
        one.grossTotal,
      ]),
    ),
    file(
      'zakupy',
      ['Dokument', 'Dzień', 'Sprzedawca', 'Netto', 'VAT', 'Razem'],
      purchases.map((one) => [
        one.number,
        one.purchasedAt.slice(0, 10),
        one.sellerName ?? one.place,
        one.netTotal,
        one.vatTotal,
        one.grossTotal ?? one.total,
      ]),
    ),
    file(
      'straty',
      ['Dzień', 'Pozycja', 'Ilość', 'Jednostka', 'Koszt', 'Uwagi'],
      losses.map((one) => [
        businessDay(venue, new Date(one.createdAt)),
        one.name,
        one.quantity,
        one.unit,
        one.costValue,
        one.comment,
      ]),
    ),
  ]
}

function bookFiles(books: Books, from: string, to: string): PackageFile[] {
  const { venue } = books
  const today = businessDay(venue)
  // Days still to come have no takings, so the list stops at today: March asked for on the 10th
  // gives ten days, and a month that hasn't begun gives none.
  const days = daysOf(from, to < today ? to : today)
  const reports = days.map((day) => cashReport(venue, day))
  const receipts = days.flatMap((day) => receiptsOfDay(venue, day))
  // Uses the end that was asked for, not the one cut at today, so a document dated later in the
  // month is still included.
  const isMeant = (day: string) => from <= day && day <= to
  // The set leaves each month once, in order of its first day: 59 days of January and February
  // give two timesheets, not 59.
  const months = [...new Set(days.map((day) => day.slice(0, 7)))]
  return [
    takingsFile(reports),
    paymentsFile(reports),
    taxFile(receipts),
    receiptsFile(venue, receipts),
    correctionsFile(venue, isMeant),
    worktimeFile(books, months),
    ...goodsFiles(venue, isMeant),
  ]
}

/** What the accountant needs of a month. */
export function monthFiles(books: Books, month: string): PackageFile[] {
  const { from, to } = monthRangeOf(month)
  return bookFiles(books, from, to)
}

/** All that is known of the past, and what the venue has now. */
export function archiveFiles(books: Books, firstDay: string): PackageFile[] {
  const { world, venue } = books
  // Flattens the categories into one list in which every dish carries its category's name. The
  // recipes below are read from it too, so they follow the menu's order and cover only dishes that
  // are on it.
  const dishes = menuOf(venue).flatMap(({ name: category, items }) =>
    items.map((dish) => ({ ...dish, category })),
  )
  return [
    ...bookFiles(books, firstDay, businessDay(venue)),
    file(
      'menu',
      ['Kategoria', 'Pozycja', 'Cena'],
      dishes.map(({ category, name, price }) => [category, name, price]),
    ),
    file(
      'receptury',
      ['Pozycja', 'Składnik', 'Ilość', 'Jednostka'],
      dishes.flatMap(({ id, name }) =>
        namedLines(venue, dishRecipesOf(venue).get(id)?.lines).map((line) => {
          return [name, line.name, line.quantity, line.unit]
        }),
      ),
    ),
    file(
      'magazyn',
      ['Towar', 'Ilość', 'Jednostka', 'Cena jednostki'],
      activeCards(venue).map(({ name, quantity, unit, unitPrice }) => {
        return [name, quantity, unit, unitPrice]
      }),
    ),
    file(
      'zaloga',
      ['Osoba', 'E-mail', 'Rola'],
      crewOf(world, venue).map(({ firstName, email, membership }) => {
        return [firstName, email, membership.role]
      }),
    ),
  ]
}
