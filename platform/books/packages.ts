/*
 * Serves the owner's data exports: ordering a package, listing, mailing and downloading it, and
 * the settings with the accountant's address. Nothing runs in the background; statusOf works out
 * the state from the package's age whenever it is read, and sendReady mails what has become ready
 * when the list or the mail is looked at. An order fixes its files at once through filesOf, while
 * the zip is built later from them with the password valid at that moment. The list and settings
 * behind packagesOf are shared state of the venue, which the endpoints change in place.
 */
import type {
  DataExport,
  DataExportSettings,
  PackageKind,
  PackageReceiver,
} from '../../src/books/packages/records.ts'
import { Refusal, type Endpoint } from '../server/endpoint.ts'
import { findById } from '../server/findById.ts'
import { choiceOf } from '../server/inputs.ts'
import { idOf } from '../seed/idOf.ts'
import { newId, stateOf, type Venue, type World } from '../server/world.ts'
import { daysKept } from '../stats/book/visits.ts'
import { businessDay, dayLater, momentAt } from '../venue/clock.ts'
import { owners } from '../venue/rights.ts'
import { settingsOf } from '../venue/settings.ts'
import { lockedZip } from './lockedZip.ts'
import { archiveFiles, monthFiles, type Books, type PackageFile } from './packageFiles.ts'

/**
 * Has no status, since that follows from error and createdAt and would go stale if it were stored.
 */
interface StoredPackage extends Omit<DataExport, 'status'> {
  /** What is in it, as it was when it was ordered. */
  files?: PackageFile[]
  /** Who gets it as soon as it is ready. */
  send?: { to: PackageReceiver; own: string }
}

interface Packages {
  /** The newest first. */
  list: StoredPackage[]
  settings: Pick<DataExportSettings, 'accountantEmail' | 'autoMonthly' | 'lastSentPeriod'>
}

/** How long (ms) a package waits, how long until it is ready, and how long it is kept then. */
const waits = 1500
/**
 * Counted from the order and not from the end of the wait, so a package is running for 3.5 s; the
 * seven days start at 5 s.
 */
const takes = 5000
const kept = 7 * 86_400_000

/**
 * Steps back through the day before the 1st, so month lengths and year ends need no care:
 * 2027-03-24 with 1 gives 2027-03-01, then 2027-02-28, then 2027-02.
 */
const monthOf = (day: string, monthsAgo = 0): string =>
  monthsAgo ? monthOf(dayLater(`${day.slice(0, 7)}-01`, -1), monthsAgo - 1) : day.slice(0, 7)

function newPackage(
  venue: Venue,
  kind: PackageKind,
  period: string | null,
  createdAt: Date,
): StoredPackage {
  const fileName = `${idOf(venue.name)}-${period ?? 'archiwum'}.zip`
  return {
    id: newId(),
    kind,
    period,
    createdAt: createdAt.toISOString(),
    bytes: null,
    auto: false,
    sentTo: null,
    sentAt: null,
    error: null,
    sendFailedTo: null,
    fileName,
  }
}

const packagesOf = stateOf((venue: Venue): Packages => {
  const nobody = { accountantEmail: null, autoMonthly: false, lastSentPeriod: null }
  if (venue.isNew) return { list: [], settings: nobody }
  const accountantEmail = 'ksiegowosc@demo.pl'
  const today = businessDay(venue)
  const ago = (days: number, time: string) => momentAt(venue, dayLater(today, -days), time)

  /** In the night to the 3rd the accountant gets the month before. */
  const sentAlone = [1, 2, 3]
    .map((monthsAgo) => {
      // On 2027-03-24 the candidates are 3 March, 3 February and 3 January, for February, January
      // and December. Early in a month the first still lies ahead and is filtered out, so a third
      // candidate is needed to leave two.
      const sent = momentAt(venue, `${monthOf(today, monthsAgo - 1)}-03`, '02:10')
      const sending = { auto: true, sentTo: accountantEmail, sentAt: sent.toISOString() }
      return { ...newPackage(venue, 'monthly', monthOf(today, monthsAgo), sent), ...sending }
    })
    .filter(({ createdAt }) => Date.parse(createdAt) < Date.now())
    .slice(0, 2)
  // Sorted by createdAt at the end: ISO strings in UTC have the same order as text and as time,
  // and comparing b with a puts the newest first.
  const list = [
    {
      ...newPackage(venue, 'monthly', monthOf(today, 2), ago(1, '10:20')),
      sendFailedTo: 'biuro@stary-adres.pl',
    },
    newPackage(venue, 'archive', null, ago(2, '12:05')),
    {
      ...newPackage(venue, 'archive', null, ago(2, '11:40')),
      error: 'Przygotowanie trwało zbyt długo. Zamów paczkę jeszcze raz.',
    },
    ...sentAlone,
  ].toSorted((a, b) => b.createdAt.localeCompare(a.createdAt))
  const lastSentPeriod = sentAlone[0]?.period ?? null
  return { list, settings: { accountantEmail, autoMonthly: true, lastSentPeriod } }
})

/**
 * An error wins over age. A limit belongs to the later state: at 1500 ms a package is running, at
 * 5000 ms it is ready.
 */
function statusOf({ error, createdAt }: StoredPackage): DataExport['status'] {
  if (error) return 'failed'
  const age = Date.now() - Date.parse(createdAt)
  if (age < waits) return 'queued'
  if (age < takes) return 'running'
  return age < takes + kept ? 'ready' : 'expired'
}

/** The tax number that the accountant knows anyway; a venue without one has a code. */
function passwordOf(venue: Venue) {
  // Keeps the digits, so 12-34 would become 1234; if none are left, the code is used. The hint is
  // the whole password, as zipOf locks with it.
  const nip = settingsOf(venue).nip?.replace(/\D/g, '')
  return nip
    ? ({ passwordKind: 'nip', passwordHint: nip } as const)
    : ({ passwordKind: 'code', passwordHint: venue.id.slice(0, 8) } as const)
}

function filesOf(books: Books, one: StoredPackage): PackageFile[] {
  // Counts today as one of the days kept: were daysKept 10, this would go back 9 days.
  const firstDay = dayLater(businessDay(books.venue), 1 - daysKept)
  // Filled once and then reused, so later changes in the books don't reach a package already
  // ordered. Packages that the venue starts with are filled when they are first packed.
  one.files ??= one.period ? monthFiles(books, one.period) : archiveFiles(books, firstDay)
  return one.files
}

/** Locked only when somebody takes it, so that the password is the one that the page names. */
const zipOf = (books: Books, one: StoredPackage) =>
  lockedZip(filesOf(books, one), passwordOf(books.venue).passwordHint)

async function shown(books: Books, stored: StoredPackage): Promise<DataExport> {
  const status = statusOf(stored)
  // The size is known after packing, so the first read of a ready package packs it and remembers
  // the length.
  if (status === 'ready') stored.bytes ??= (await zipOf(books, stored)).length
  const { files: _files, send: _send, ...record } = stored
  return { ...record, status }
}

/** What went out by mail, with the package as its attachment: `POST /sim/mail` shows it. */
const mailsOf = stateOf((_venue: Venue): { email: string; file: string | null }[] => [])

function mail(venue: Venue, one: StoredPackage, { to, own }: { to: PackageReceiver; own: string }) {
  const { settings } = packagesOf(venue)
  const email = to === 'me' ? own : settings.accountantEmail
  if (!email) throw new Refusal(400, 'EXPORT_NO_EMAIL')
  mailsOf(venue).push({ email, file: one.fileName })
  Object.assign(one, { sentTo: email, sentAt: new Date().toISOString(), sendFailedTo: null })
  // An archive has no period, and a copy to oneself doesn't count as sent to the accountant.
  if (to === 'accountant' && one.period) settings.lastSentPeriod = one.period
}

/** Nobody is there to send them at the very moment: whoever looks finds them sent. */
function sendReady(venue: Venue) {
  const { list, settings } = packagesOf(venue)
  for (const one of list) {
    const { send } = one
    if (!send || statusOf(one) !== 'ready') continue
    // Cleared before mailing, so a later look can't send it twice; the wish is also dropped when
    // the address is gone.
    one.send = undefined
    // The address may have been taken back meanwhile.
    if (send.to === 'me' || settings.accountantEmail) mail(venue, one, send)
  }
}

export function mailedPackages({ venues }: World) {
  return venues.flatMap((venue) => {
    sendReady(venue)
    return mailsOf(venue)
  })
}

function readyPackage(venue: Venue, id: unknown): StoredPackage {
  const found = findById(packagesOf(venue).list, id)
  if (statusOf(found) !== 'ready') throw new Refusal(409, 'EXPORT_NOT_READY')
  return found
}

const receivers = ['accountant', 'me'] as const

interface OrderInput {
  kind?: unknown
  period?: unknown
  send?: unknown
}

function askedPeriod(venue: Venue, period: unknown): string {
  const isMonth = typeof period === 'string' && /^\d{4}-(0[1-9]|1[0-2])$/.test(period)
  // Months are zero-padded, so text order is time order. The running month passes, a later one
  // doesn't.
  if (!isMonth || period > monthOf(businessDay(venue))) throw new Refusal(400, 'BAD_REQUEST')
  return period
}

const settingsShown = (venue: Venue): DataExportSettings => ({
  ...packagesOf(venue).settings,
  ...passwordOf(venue),
})

export const packageEndpoints: Endpoint[] = [
  owners('GET', '/venue/exports', ({ world, venue }) => {
    // Comes before the list is built, so that the reply already shows what has just been sent.
    sendReady(venue)
    return Promise.all(packagesOf(venue).list.map((one) => shown({ world, venue }, one)))
  }),

  owners<OrderInput>('POST', '/venue/exports', ({ world, venue, user, body }) => {
    const { list, settings } = packagesOf(venue)
    const kind = choiceOf(body.kind, ['monthly', 'archive'])
    const period = kind === 'monthly' ? askedPeriod(venue, body.period) : null
    const to = body.send === undefined ? undefined : choiceOf(body.send, receivers)
    if (to === 'accountant' && !settings.accountantEmail) throw new Refusal(400, 'EXPORT_NO_EMAIL')
    const atWork = list.filter((one) => ['queued', 'running'].includes(statusOf(one)))
    if (atWork.length >= 2) throw new Refusal(409, 'EXPORT_TOO_MANY')
    const ordered = newPackage(venue, kind, period, new Date())
    if (to) ordered.send = { to, own: user.email }
    // Collected before the package joins the list, so a failure here leaves no unfinished order in
    // it.
    filesOf({ world, venue }, ordered)
    list.unshift(ordered)
  }),

  owners<{ to?: unknown }>('POST', '/venue/exports/:id/send', ({ venue, user, params, body }) => {
    const to = choiceOf(body.to, receivers)
    // readyPackage runs first, as an argument, so a package that isn't ready is refused before a
    // missing address is.
    mail(venue, readyPackage(venue, params.id), { to, own: user.email })
  }),

  owners('GET', '/venue/exports/:id/download', async ({ world, venue, params }) => {
    const ready = readyPackage(venue, params.id)
    const headers = { 'Content-Type': 'application/zip', 'Cache-Control': 'no-store' }
    return new Response(await zipOf({ world, venue }, ready), { headers })
  }),

  owners('GET', '/venue/exports/settings', ({ venue }) => settingsShown(venue)),

  owners<Partial<DataExportSettings>>('PATCH', '/venue/exports/settings', ({ venue, body }) => {
    const { settings } = packagesOf(venue)
    if (typeof body.accountantEmail === 'string') {
      const email = body.accountantEmail.trim()
      if (email && !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) {
        throw new Refusal(400, 'EXPORT_BAD_EMAIL')
      }
      settings.accountantEmail = email || null
      // Can turn the monthly sending off but not on: with an address the old value stays.
      settings.autoMonthly &&= email !== ''
    }
    // Handled after the address, so one request can save an address and switch the sending on.
    if (typeof body.autoMonthly === 'boolean') {
      const isPossible = settings.accountantEmail || !body.autoMonthly
      if (!isPossible) throw new Refusal(400, 'EXPORT_NO_EMAIL')
      settings.autoMonthly = body.autoMonthly
    }
    return settingsShown(venue)
  }),
]
