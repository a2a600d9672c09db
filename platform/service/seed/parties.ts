/*
 * Describes, as plain data, the parties that a seeded evening has at its tables and on its bar
 * stools. Times are counted back in minutes from now instead of standing as clock times, so the
 * scene keeps its shape at whatever hour it is built. Dishes are short text with one order line
 * per row, and whatever is special about a dish hangs on its id under wishes. The receipts 1043 to
 * 1045 stand here and the takeouts go on with 1046, so a number added in either place must not
 * repeat one of these.
 */
import type { SessionLine, TableSession } from '../records.ts'

/**
 * Being a Partial<TableSession>, a party can state session fields outright, such as callsWaiter or
 * splitCount, beside its relative times. The times have to fit together: since is the largest, the
 * orders lie after it and paid after them. Table 11 sat down 130 minutes ago, ordered 120 minutes
 * ago and paid 65 minutes ago. Table 8 has a receipt but no paid, so its guests still sit there.
 * Within a party a dish stands on one row, so a key in wishes means exactly one line.
 */
interface SeededParty extends Partial<TableSession> {
  /** The table's label, or the number of a bar stool. */
  at: string | number
  /** Minutes since they sat down. */
  since: number
  /** Minutes since they called, or since their payment failed. */
  waits?: number
  /** One line each: minutes ago, status, quantity and dish. */
  orders?: string
  /** Everything stands on this receipt. */
  receiptNo?: number
  /** Minutes since they paid and left. */
  paid?: number
  /** What is special about a line, by its dish. */
  wishes?: Record<string, Partial<SessionLine>>
}

/**
 * The same object stands in the wishes of tables 4 and 10, so it is to be read and not changed in
 * place.
 */
const ola = { name: 'Ola', dinerNo: 1 }
/**
 * A diner without a name, told apart from the other one at the table by the number alone; tables 4
 * and 10 share this object too.
 */
const guest = { dinerNo: 2 }

/** Who sits where on a Friday evening half-way through: every state of a table, dish and guest. */
export const parties: SeededParty[] = [
  {
    at: '4',
    since: 55,
    guestName: 'Nowakowie',
    waiterNote: 'Alergia na orzechy przy krześle 2',
    appGuests: 2,
    orders: `
      50 served 2 zurek-na-zakwasie
      50 served 1 rosol-z-kury
      50 served 3 lemoniada-cytrynowa
      31 ready 1 kaczka-z-jablkami
      31 ready 1 losos-z-grilla
      31 preparing 1 kotlet-schabowy
      4 new 2 piwo-jasne-z-beczki`,
    wishes: {
      'kaczka-z-jablkami': { diner: ola },
      'kotlet-schabowy': {
        diner: guest,
        guestLang: 'en',
        note: 'Bez cebuli, proszę',
        noteOriginal: 'No onion, please',
      },
    },
  },
  {
    at: '5',
    since: 95,
    splitCount: 2,
    billNames: { 1: 'Ania' },
    orders: `
      85 served 2 pierogi-ruskie
      85 served 1 burger-klasyczny
      85 served 2 piwo-pszeniczne
      30 served 2 szarlotka-na-cieplo`,
    wishes: {
      'pierogi-ruskie': { billNo: 1 },
      'burger-klasyczny': { billNo: 2 },
      'piwo-pszeniczne': { billNo: 2 },
      'szarlotka-na-cieplo': { billNo: 1 },
    },
  },
  {
    at: '6',
    since: 35,
    callsWaiter: true,
    waits: 3,
    orders: `
      28 served 4 woda-gazowana
      26 preparing 1 margherita
      26 preparing 2 burger-klasyczny`,
  },
  {
    at: '7',
    since: 80,
    asksForBill: true,
    waits: 5,
    paymentMethod: 'card',
    tipAmount: 7,
    orders: `
      70 served 2 krem-z-pomidorow
      65 served 2 pstrag-z-patelni
      60 served 2 riesling`,
  },
  {
    at: '8',
    since: 110,
    receiptNo: 1045,
    paymentMethod: 'cash',
    orders: `
      100 served 4 pierogi-z-miesem
      100 served 4 kompot-z-rabarbaru
      45 served 3 sernik-krakowski`,
  },
  {
    at: '9',
    since: 90,
    payFailedNote: 'Karta odrzucona przez bank',
    paymentsFailed: 1,
    waits: 2,
    paymentMethod: 'morenta',
    appGuests: 1,
    orders: `
      80 served 2 stek-z-antrykotu
      80 served 2 pinot-noir`,
  },
  {
    at: '10',
    since: 18,
    appGuests: 2,
    orders: `
      14 served 2 lemoniada-malinowa
      2 pending_confirm 3 bigos-staropolski
      1 pending_confirm 1 tatar-wolowy`,
    wishes: {
      'bigos-staropolski': { holdReason: 'stock', diner: ola },
      'tatar-wolowy': { holdReason: 'location', guestDistanceM: 1234, diner: guest },
    },
  },
  {
    at: '11',
    since: 130,
    status: 'closed',
    paid: 65,
    receiptNo: 1043,
    paymentMethod: 'card',
    needsCleaning: true,
    orders: `
      120 served 2 zrazy-wolowe
      120 served 2 wino-domowe-czerwone`,
  },
  {
    at: '23',
    since: 12,
    orders: `
      8 new 1 carpaccio-z-buraka
      8 new 1 sledz-w-oleju-z-cebulka
      8 new 2 stek-z-antrykotu
      8 new 2 spritz-pomaranczowy`,
    wishes: { 'stek-z-antrykotu': { delayMinutes: 30, note: 'Po przystawkach' } },
  },
  {
    at: '25',
    since: 45,
    orders: `
      40 served 4 piwo-ciemne
      24 preparing 1 deska-serow-i-wedlin
      24 preparing 2 zeberka-w-miodzie`,
    wishes: {
      'zeberka-w-miodzie': {
        cancelState: 'pending',
        cancelRequest: { scope: 'item', reason: 'Goście się rozmyślili' },
      },
    },
  },
  {
    at: 'T1',
    since: 20,
    orders: `
      15 ready 2 flat-white
      15 ready 1 beza-z-owocami
      15 ready 1 sernik-krakowski`,
  },
  { at: 'T4', since: 3, guestName: 'Basia i spółka' },
  {
    at: 'T5',
    since: 100,
    status: 'closed',
    paid: 50,
    receiptNo: 1044,
    paymentMethod: 'cash',
    needsCleaning: true,
    orders: '90 served 4 lody-domowe',
  },
  {
    at: 2,
    since: 40,
    orders: `
      38 served 1 ipa
      3 new 1 whisky-sour`,
  },
  { at: 5, since: 25, orders: '22 served 2 gin-z-tonikiem' },
  { at: 6, since: 2 },
]
