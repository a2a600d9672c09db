/*
 * Runs the data exports through signed-in owner sessions and checks the packed files against the
 * reports that the same server gives. office() signs in and hands back small wrappers for listing,
 * ordering and changing settings, which the tests share. The clock is faked and moved by hand with
 * passTime, so a package goes from queued to running, ready and expired without real waiting. A
 * test has to order first, move the clock past the point it needs and then read again, because a
 * status is worked out at the moment of reading.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { DataExport, DataExportSettings } from '../../src/books/packages/records.ts'
import { sumMoney } from '../../src/core/money.ts'
import type { CashReport } from '../../src/fiscal/cash/records.ts'
import type { CorrectableReceipt } from '../../src/fiscal/corrections/records.ts'
import type { FiscalReceipt } from '../../src/fiscal/records.ts'
import type { WorktimeTimesheet } from '../../src/roster/attendance/records.ts'
import { numbers, unlocked } from '../../tests/rules/lockedFiles.ts'
import { openBrowser } from '../server/testBrowser.ts'

const month = '2027-02'

// Just Date is faked, so promises and real timers still run and the awaited calls can finish. The
// fixed day in March makes 2027-02 the month before.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-24T17:00:00+01:00') }))
afterEach(() => vi.useRealTimers())

const passTime = (seconds: number) => vi.setSystemTime(Date.now() + seconds * 1000)

async function office() {
  const owner = openBrowser()
  await owner.signIn('owner')
  const packages = async () => (await owner.call<DataExport[]>('GET /venue/exports')).data
  const order = (body: object) => owner.call('POST /venue/exports', body)
  const settings = (body: object) =>
    owner.call<DataExportSettings>('PATCH /venue/exports/settings', body)
  return { owner, packages, order, settings }
}

test('last month’s package opens with its password and agrees with cash reports and timesheet', async () => {
  const { owner, packages, order } = await office()
  await order({ kind: 'monthly', period: month })
  const state = async () => (await packages())[0]?.status
  expect(await state()).toBe('queued')
  // An age of 2 s lies between the 1.5 s of waiting and the 5 s until it is ready; five seconds
  // more make 7 s.
  passTime(2)
  expect(await state()).toBe('running')
  passTime(5)
  const [ready] = await packages()
  expect(ready).toMatchObject({ status: 'ready', period: month, fileName: 'demo-2027-02.zip' })

  const zip = await owner.download(`/venue/exports/${ready?.id}/download`)
  // The listed size comes from one packing and the download is packed afresh, so the two have to
  // come out equally long.
  expect(zip).toHaveLength(ready?.bytes ?? 0)
  const { data: settings } = await owner.call<DataExportSettings>('GET /venue/exports/settings')
  await expect(unlocked(zip, '')).rejects.toThrow()
  const files = await unlocked(zip, settings.passwordHint ?? '')

  // The 28 is the length of February 2027: index 0 gives 2027-02-01 and index 27 gives 2027-02-28.
  // Another month in the constant needs its own length here.
  const reports = await Promise.all(
    Array.from({ length: 28 }, async (_, day) => {
      const date = `${month}-${String(day + 1).padStart(2, '0')}`
      return (await owner.call<CashReport>(`GET /cash-report?date=${date}`)).data
    }),
  )
  const takings = reports.map(({ totals }) => totals.amount)
  // A floor under the takings, so that the equalities below can't pass on a month of zeros.
  expect(sumMoney(takings)).toBeGreaterThan(100_000)
  expect(numbers(files['utarg-dzienny.csv'], 4)).toEqual(takings)
  expect(sumMoney(numbers(files['platnosci.csv'], 2))).toBe(sumMoney(takings))
  expect(sumMoney(numbers(files['paragony.csv'], 7))).toBe(sumMoney(takings))
  expect(sumMoney(numbers(files['sprzedaz-vat.csv'], 4))).toBe(sumMoney(takings))

  const { data: timesheet } = await owner.call<WorktimeTimesheet>(
    `GET /worktime/timesheet?month=${month}`,
  )
  const worked = files['czas-pracy.csv']?.filter(([, , , until]) => until === 'razem')
  expect(worked?.length).toBeGreaterThan(3)
  expect(numbers(worked, 4)).toEqual(timesheet.staff.map(({ hours }) => hours))
})

test('what went back to guests stands in the package, and makes receipts and takings agree', async () => {
  const { owner, packages, order } = await office()
  const { data: receipts } = await owner.call<FiscalReceipt[]>('GET /fiscal/receipts')
  const path = `/fiscal/receipts/${receipts.find(({ status }) => status === 'ok')?.id}`
  const { data } = await owner.call<CorrectableReceipt>(`GET ${path}/correctable`)
  // Gives back whatever can still be returned of each line, not just one piece.
  const lines = data.lines.map(({ receiptItemId, remainingQty: qty }) => ({ receiptItemId, qty }))
  const body = { lines, kind: 'complaint', reason: 'Zimne', refundMethod: 'cash' }
  await owner.call(`POST ${path}/corrections`, body)

  // The correction is made on the faked today, so it belongs to March; the running month can be
  // ordered too.
  await order({ kind: 'monthly', period: '2027-03' })
  passTime(6)
  const [ready] = await packages()
  const zip = await owner.download(`/venue/exports/${ready?.id}/download`)
  const { data: settings } = await owner.call<DataExportSettings>('GET /venue/exports/settings')
  const files = await unlocked(zip, settings.passwordHint ?? '')
  const sold = sumMoney(numbers(files['paragony.csv'], 7))
  const [returned = 0] = numbers(files['korekty.csv'], 6)
  expect(returned).toBeGreaterThan(0)
  expect(sumMoney(numbers(files['utarg-dzienny.csv'], 4))).toBe(sumMoney([sold, -returned]))
})

test('packages go by mail once they are ready, and to no address that isn’t saved', async () => {
  const { owner, packages, order, settings } = await office()
  expect((await settings({ accountantEmail: 'anna' })).error).toBe('EXPORT_BAD_EMAIL')
  // Emptying the address also switches the monthly sending off, and without an address it can't be
  // switched on again below.
  const emptied = await settings({ accountantEmail: '' })
  expect(emptied.data).toMatchObject({ accountantEmail: null, autoMonthly: false })
  const toAccountant = { kind: 'monthly', period: month, send: 'accountant' }
  expect((await order(toAccountant)).error).toBe('EXPORT_NO_EMAIL')
  expect((await settings({ autoMonthly: true })).error).toBe('EXPORT_NO_EMAIL')

  await settings({ accountantEmail: 'anna@biuro.pl' })
  await order(toAccountant)
  const mails = async () =>
    ((await owner.simulate('/mail')) as { email: string; file?: string }[]).filter(
      ({ file }) => file,
    )
  // At age 0 nothing has gone out. Six seconds later the same read finds the mail before the
  // package list was asked for, so looking at the mail is enough to send it.
  expect(await mails()).toEqual([])
  passTime(6)
  expect(await mails()).toEqual([{ email: 'anna@biuro.pl', file: 'demo-2027-02.zip' }])
  const [sent] = await packages()
  expect(sent?.sentTo).toBe('anna@biuro.pl')
  expect((await settings({})).data.lastSentPeriod).toBe(month)
})

test('two packages at once are enough, and after seven days a file is gone', async () => {
  const { owner, packages, order } = await office()
  await order({ kind: 'archive' })
  await order({ kind: 'monthly', period: month })
  expect((await order({ kind: 'archive' })).error).toBe('EXPORT_TOO_MANY')
  // The newest comes first, so this is the monthly package and not the archive.
  const id = (await packages())[0]?.id
  const call = `POST /venue/exports/${id}/send`
  expect((await owner.call(call, { to: 'me' })).error).toBe('EXPORT_NOT_READY')
  passTime(6)
  expect((await owner.call(call, { to: 'me' })).error).toBeNull()
  // Eight days exceed the seven that a ready file is kept. The slice leaves out the older packages
  // that the venue starts with.
  passTime(8 * 86_400)
  expect((await packages()).slice(0, 2).map(({ status }) => status)).toEqual(['expired', 'expired'])
})
