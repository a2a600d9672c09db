/** One note of a signal; times in seconds from the signal's start, pitch in Hz. */
export interface Note {
  /**
   * Notes may overlap: in `food.ready` the second starts at 0.24 while the first rings until 0.65.
   */
  at: number
  /**
   * The player multiplies it by each overtone's `mult`. With `to`, both pitches must be above
   * zero, because the slide is exponential.
   */
  freq: number
  /** The pitch that the note slides to. */
  to?: number
  /**
   * The player lets the note fade over this time, after a rise of 12 ms, so it has to be longer
   * than that. The latest `at + dur` is also the signal's length in a sequence:
   * `reservation.alarm` takes 1.32 + 0.5 = 1.82 seconds.
   */
  dur: number
  type: OscillatorType
  /**
   * The peak, before the fade. Overtones add to it: 0.5 with `bell` comes to as much as 0.5 × (1 +
   * 0.5 + 0.22) = 0.86.
   */
  gain: number
  /** Overtones: their pitch and loudness against the note's. */
  partials?: readonly Partial[]
}

/**
 * Hides TypeScript's own `Partial<T>` within this module.
 */
interface Partial {
  /**
   * Applies to `freq` and `to` alike, so that overtones slide along with their note.
   */
  mult: number
  gain: number
}

/**
 * A list replaces the plain tone, so it needs the entry with 1 and 1 to keep the note itself. The
 * others are no whole multiples, which makes it ring like struck metal: 1046 Hz brings 2510 and
 * 4707 Hz along.
 */
const bell: Partial[] = [
  { mult: 1, gain: 1 },
  { mult: 2.4, gain: 0.5 },
  { mult: 4.5, gain: 0.22 },
]
/**
 * Without the highest overtone and with a quieter middle one, so it sounds duller than `bell`.
 */
const softBell: Partial[] = [
  { mult: 1, gain: 1 },
  { mult: 2.4, gain: 0.35 },
]
/**
 * The faintest overtone of the three: in `guest.new` it lies at about 2371 Hz with a gain of 0.27
 * × 0.3 = 0.081.
 */
const chime: Partial[] = [
  { mult: 1, gain: 1 },
  { mult: 2.4, gain: 0.3 },
]

/** The built-in sound of each signal, told apart in a loud kitchen by rhythm and colour. */
export const signalTones = {
  'food.ready': [
    { at: 0, freq: 1046, dur: 0.65, type: 'sine', gain: 0.5, partials: bell },
    { at: 0.24, freq: 1046, dur: 0.75, type: 'sine', gain: 0.5, partials: bell },
  ],
  'guest.call': [
    { at: 0, freq: 659, dur: 0.16, type: 'triangle', gain: 0.42 },
    { at: 0.17, freq: 988, dur: 0.22, type: 'triangle', gain: 0.42 },
  ],
  'guest.bill': [
    { at: 0, freq: 784, dur: 0.11, type: 'triangle', gain: 0.36 },
    { at: 0.11, freq: 988, dur: 0.11, type: 'triangle', gain: 0.36 },
    { at: 0.22, freq: 1319, dur: 0.5, type: 'sine', gain: 0.4, partials: bell },
  ],
  'guest.paid': [
    { at: 0, freq: 523, dur: 0.1, type: 'sine', gain: 0.3 },
    { at: 0.09, freq: 659, dur: 0.1, type: 'sine', gain: 0.3 },
    { at: 0.18, freq: 784, dur: 0.34, type: 'sine', gain: 0.32 },
  ],
  'staff.message': [{ at: 0, freq: 520, dur: 0.13, type: 'triangle', gain: 0.26 }],
  'order.bulk': [
    { at: 0, freq: 622, dur: 0.2, type: 'sawtooth', gain: 0.3 },
    { at: 0.2, freq: 466, dur: 0.36, type: 'sawtooth', gain: 0.3 },
  ],
  'station.new': [
    { at: 0, freq: 880, dur: 0.14, type: 'square', gain: 0.22 },
    { at: 0.16, freq: 1175, dur: 0.14, type: 'square', gain: 0.22 },
  ],
  'buffet.refill': [
    { at: 0, freq: 784, dur: 0.09, type: 'square', gain: 0.3 },
    { at: 0.1, freq: 784, dur: 0.09, type: 'square', gain: 0.3 },
    { at: 0.21, freq: 1046, dur: 0.45, type: 'sine', gain: 0.42, partials: bell },
  ],
  'buffet.plan': [
    { at: 0, freq: 587, dur: 0.13, type: 'triangle', gain: 0.3 },
    { at: 0.15, freq: 784, dur: 0.13, type: 'triangle', gain: 0.3 },
    { at: 0.3, freq: 988, dur: 0.4, type: 'sine', gain: 0.36, partials: bell },
  ],
  'restock.decide': [
    { at: 0, freq: 740, dur: 0.1, type: 'triangle', gain: 0.28 },
    { at: 0.14, freq: 740, dur: 0.1, type: 'triangle', gain: 0.28 },
    { at: 0.28, freq: 740, dur: 0.1, type: 'triangle', gain: 0.28 },
    { at: 0.46, freq: 1109, dur: 0.34, type: 'sine', gain: 0.32, partials: bell },
  ],
  'courier.new': [
    { at: 0, freq: 659, dur: 0.12, type: 'triangle', gain: 0.4 },
    { at: 0.14, freq: 880, dur: 0.12, type: 'triangle', gain: 0.4 },
    { at: 0.3, freq: 1175, dur: 0.5, type: 'sine', gain: 0.42, partials: bell },
  ],
  'order.cancelled': [
    { at: 0, freq: 740, dur: 0.18, type: 'triangle', gain: 0.36 },
    { at: 0.2, freq: 494, dur: 0.42, type: 'triangle', gain: 0.36 },
  ],
  'reservation.new': [
    { at: 0, freq: 831, dur: 0.28, type: 'sine', gain: 0.42, partials: bell },
    { at: 0.22, freq: 1245, dur: 0.45, type: 'sine', gain: 0.44, partials: bell },
  ],
  'reservation.cancelled': [
    { at: 0, freq: 932, dur: 0.22, type: 'sine', gain: 0.3, partials: softBell },
    { at: 0.2, freq: 698, dur: 0.5, type: 'sine', gain: 0.3, partials: softBell },
  ],
  'guest.new': [{ at: 0, freq: 988, dur: 0.42, type: 'sine', gain: 0.27, partials: chime }],
  'help.answer': [
    { at: 0, freq: 784, dur: 0.09, type: 'triangle', gain: 0.24 },
    { at: 0.11, freq: 988, dur: 0.4, type: 'sine', gain: 0.26, partials: chime },
  ],
  'reservation.alarm': [
    { at: 0, freq: 740, dur: 0.12, type: 'sawtooth', gain: 0.4 },
    { at: 0.15, freq: 740, dur: 0.12, type: 'sawtooth', gain: 0.4 },
    { at: 0.32, freq: 494, dur: 0.5, type: 'sawtooth', gain: 0.42 },
    { at: 1, freq: 740, dur: 0.12, type: 'sawtooth', gain: 0.4 },
    { at: 1.15, freq: 740, dur: 0.12, type: 'sawtooth', gain: 0.4 },
    { at: 1.32, freq: 494, dur: 0.5, type: 'sawtooth', gain: 0.42 },
  ],
  'fiscal.failed': [
    { at: 0, freq: 784, dur: 0.16, type: 'sawtooth', gain: 0.32 },
    { at: 0.17, freq: 622, dur: 0.16, type: 'sawtooth', gain: 0.32 },
    { at: 0.34, freq: 466, dur: 0.32, type: 'sawtooth', gain: 0.34 },
    { at: 0.8, freq: 784, dur: 0.16, type: 'sawtooth', gain: 0.32 },
    { at: 0.97, freq: 622, dur: 0.16, type: 'sawtooth', gain: 0.32 },
    { at: 1.14, freq: 466, dur: 0.32, type: 'sawtooth', gain: 0.34 },
  ],
  'station.overdue': [
    { at: 0, freq: 660, to: 330, dur: 0.5, type: 'triangle', gain: 0.6 },
    { at: 0.55, freq: 660, to: 330, dur: 0.5, type: 'triangle', gain: 0.6 },
    { at: 1.1, freq: 660, to: 330, dur: 0.5, type: 'triangle', gain: 0.6 },
  ],
} satisfies Record<string, Note[]>

/**
 * Made of the keys above, which `satisfies` keeps as literal names. A venue's recordings are
 * looked up by the same names, so a renamed key no longer finds a recording that arrives under the
 * old one.
 */
export type SignalKind = keyof typeof signalTones

/**
 * Each use adds `at` and `freq`. `as const` keeps "sine" a literal; as a plain string it wouldn't
 * fit `OscillatorType`. The chime's second note starts at 0.18, within the 0.4 seconds of the
 * first, so the two blend.
 */
const boardNote = { dur: 0.4, type: 'sine', gain: 0.3 } as const
/**
 * Has its pitch already, so only `at` differs between the beeps. The first ends at 0.16 and the
 * second starts at 0.22, which leaves a gap of 60 ms to tell them apart.
 */
const messageNote = { freq: 880, dur: 0.16, type: 'square', gain: 0.25 } as const

/**
 * Sounds of one screen, beside the venue's signals: who looks at a board also hears what is new on
 * it. No recording of the venue takes their place.
 */
export const screenTones = {
  /** The waiter's board: another dish stands ready, or another table asks for somebody. */
  readyChime: [
    { at: 0, freq: 1320, ...boardNote },
    { at: 0.18, freq: 1760, ...boardNote },
  ],
  /** A colleague's message covers the page. */
  messageBeep: [
    { at: 0, ...messageNote },
    { at: 0.22, ...messageNote },
  ],
} satisfies Record<string, Note[]>
