/*
 * Serves the setup of a venue's fiscal printer: logo and footer pictures, header, QR text and
 * health readings. Handlers that change the device first check that it may be changed now, then
 * write to state kept per venue, either here or in the printer's own record. The graphics routes
 * are generated per printer family, yet the families share one pair of pictures in a venue.
 */
import type {
  PosnetQrText,
  PrinterBitmap,
  PrinterGraphics,
  PrinterHealth,
} from '../../src/fiscal/printer/setup/records.ts'
import { Refusal, staff, staffWho, type Endpoint, type StaffCall } from '../server/endpoint.ts'
import { listOf, numberOf } from '../server/inputs.ts'
import { stateOf, type Venue } from '../server/world.ts'
import { dayLater, venueDay } from '../venue/clock.ts'
import { settingsOf } from '../venue/settings.ts'
import { checkPrints, checkReachable, families, plannedHeader, type Family } from './device.ts'
import { printedSinceReport, printerOf } from './printer.ts'
import { fiscalManagers } from './rights.ts'

const platformAdmins = staffWho(({ user }) => user.isPlatformAdmin)

const graphicsOf = stateOf((_venue: Venue): PrinterGraphics => ({ logo: null, footer: null }))

const qrTextOf = stateOf((_venue: Venue): PosnetQrText => ({
  defaults: ['ZESKANUJ KOD QR', 'Twój paragon w telefonie', 'i aktualne promocje lokalu'],
  max: [20, 40, 40],
}))

/**
 * Stays empty until a reading is asked for, so a GET before that answers with the alerts alone.
 */
const readingOf = stateOf((_venue: Venue): Omit<PrinterHealth, 'alerts'> => ({}))

function bitmapOf({ width, height, data }: Partial<PrinterBitmap>): PrinterBitmap {
  const bitmap = { width: numberOf(width, 1), height: numberOf(height, 1), data: String(data) }
  // One bit per pixel, with rows padded to whole bytes: a picture 10 wide and 3 high needs 2 × 3 =
  // 6 bytes.
  const bytes = Math.ceil(bitmap.width / 8) * bitmap.height
  if (Buffer.from(bitmap.data, 'base64').length !== bytes)
    throw new Refusal(400, 'FISCAL_LOGO_SIZE')
  return bitmap
}

/** Once it prints for the tax office, its looks only change between a daily report and the next sale. */
function checkBetweenDays(call: StaffCall, family: Family) {
  checkReachable(call, family)
  // A printer in practice mode passes here; a fiscal one must have printed nothing since its last
  // report.
  if (printerOf(call.venue).fiscal && printedSinceReport(call.venue).length) {
    throw new Refusal(409, 'FISCAL_DEVICE_DAILY_REPORT_FIRST')
  }
}

/** The footer of one family is the platform's; a venue may only fill an empty place. */
function checkFooter({ user, venue }: StaffCall, family: Family, isRemoval: boolean) {
  // For novitus, removing a footer always takes a platform admin, while adding one takes an admin
  // only if a footer is already there. Other families pass.
  const isTheirs = family === 'novitus' && (isRemoval || graphicsOf(venue).footer)
  if (isTheirs && !user.isPlatformAdmin) throw new Refusal(403, 'FORBIDDEN')
}

/**
 * The caller hands in the refusal code, so the answer tells which setting is closed in fiscal
 * mode.
 */
function checkPractising({ venue }: StaffCall, refusal: string) {
  if (printerOf(venue).fiscal) throw new Refusal(409, refusal)
}

const graphicEndpoints = families.flatMap(({ family, base }) => [
  staff('GET', `${base}/graphics`, (call) => {
    checkReachable(call, family)
    return graphicsOf(call.venue)
  }),
  ...(['logo', 'footer'] as const).flatMap((place) => [
    fiscalManagers<Partial<PrinterBitmap>>('POST', `${base}/${place}`, (call) => {
      checkBetweenDays(call, family)
      if (place === 'footer') checkFooter(call, family, false)
      // The picture is checked before the assignment happens, so a refused one leaves the earlier
      // footer or logo in place.
      graphicsOf(call.venue)[place] = bitmapOf(call.body)
    }),
    fiscalManagers('DELETE', `${base}/${place}`, (call) => {
      checkBetweenDays(call, family)
      if (place === 'footer') checkFooter(call, family, true)
      graphicsOf(call.venue)[place] = null
    }),
  ]),
])

function readHealth(venue: Venue) {
  const today = venueDay(venue)
  // Writes into the venue's stored reading, which later GETs then see. The memory forecast follows
  // from the counts: 1830 − 412 leaves 1418 reports, hence 1418 days at one report a day.
  Object.assign(readingOf(venue), {
    readAt: new Date().toISOString(),
    protectedFreeKb: 3_800_000,
    dailyReports: 412,
    dailyReportsLimit: 1830,
    fiscalMemoryEndsAround: dayLater(today, 1418).slice(0, 7),
    ramResets: 1,
    ramResetsLimit: 200,
    nextInspection: dayLater(today, 200),
  })
}

/**
 * Alerts are taken from the printer at the moment of asking and not kept with the reading, so a
 * changed alert shows without a new reading.
 */
const healthOf = (venue: Venue): PrinterHealth => ({
  ...readingOf(venue),
  alerts: printerOf(venue).alerts,
})

export const printerSetupEndpoints: Endpoint[] = [
  ...graphicEndpoints,

  fiscalManagers('POST', '/fiscal/device/header', (call) => {
    checkPrints(call, 'novitus')
    checkPractising(call, 'FISCAL_DEVICE_HEADER_FISCAL_MODE')
    const { name, street, nip } = settingsOf(call.venue)
    if (!name || !street || !nip) throw new Refusal(409, 'FISCAL_HEADER_DATA_MISSING')
    printerOf(call.venue).header = plannedHeader(call.venue)
  }),

  fiscalManagers('POST', '/fiscal/device/vat-rates', (call) => {
    checkPrints(call, 'novitus')
    checkPractising(call, 'FISCAL_DEVICE_VAT_FISCAL_MODE')
  }),

  staff('GET', '/fiscal/posnet/header/planned', (call) => {
    checkReachable(call, 'posnet')
    return { text: plannedHeader(call.venue) }
  }),

  fiscalManagers<{ test?: unknown }>('POST', '/fiscal/posnet/header', (call) => {
    checkPrints(call, 'posnet')
    // A test ends here: it leaves the header alone, so it is allowed in fiscal mode too.
    if (call.body.test === true) return
    checkPractising(call, 'FISCAL_DEVICE_HEADER_FISCAL_MODE')
    printerOf(call.venue).header = plannedHeader(call.venue)
  }),

  platformAdmins('GET', '/fiscal/posnet/qr-text', ({ venue }) => qrTextOf(venue)),

  platformAdmins<{ lines?: unknown[] }>('POST', '/fiscal/posnet/qr-text', ({ venue, body }) => {
    const text = qrTextOf(venue)
    // Limits go by position: 20 characters for the first line, 40 for the second and third.
    // Trimming comes first, so outer blanks don't use up the limit.
    const lines = listOf(body.lines).map((line, place) =>
      String(line).trim().slice(0, text.max[place]),
    )
    // One filled line keeps the whole list, blanks included, so the others hold their positions.
    // With nothing but blanks, the venue's own text is cleared.
    text.lines = lines.some(Boolean) ? lines : undefined
    return text
  }),

  staff('GET', '/fiscal/posnet/health', ({ venue }) => healthOf(venue)),

  fiscalManagers('POST', '/fiscal/posnet/health', (call) => {
    checkReachable(call, 'posnet')
    readHealth(call.venue)
    return healthOf(call.venue)
  }),
]
