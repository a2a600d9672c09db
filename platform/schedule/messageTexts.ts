/*
 * Holds the texts of schedule messages in three languages and fills in their places. A message is
 * built as a function of the language, not as a finished text, so that the same one can be written
 * for each reader in turn. Days and shifts passed as such functions get the reader's language
 * along with it.
 */
import { fillText } from '../../src/core/i18n/fillText.ts'

/** What the platform writes in people's names, in the language that the reader has chosen. */
export type Written = (language: string) => string

/**
 * Also the pattern for the other languages: its keys are the messages there are, and its text is
 * used where a language has no table.
 */
const polish = {
  cover: 'Szukamy kogoś na zmianę: {shift}. Możesz przyjść?',
  give: '{name} oddaje zmianę: {shift}. Weźmiesz ją?',
  swap: '{name} proponuje zamianę. Bierzesz: {shift}. Oddajesz: {other}.',
  allowGive: '{name} oddaje zmianę: {shift}. Weźmie ją {taker}.',
  allowSwap: '{name} i {taker} chcą się zamienić: {shift} za {other}.',
  swapDeclined: '{name} nie może się zamienić. Zostaje Twoja zmiana: {shift}.',
  giveDeclined: 'Nikt nie może wziąć Twojej zmiany: {shift}. Zostaje Twoja.',
  coverDeclined: 'Nikt z zapytanych nie może wziąć zmiany: {shift}. Zapytaj kogoś innego.',
  published: 'Nowy grafik: {days}.',
  changed: 'Zmieniły się Twoje godziny: {days}.',
  availability: 'Kiedy możesz pracować: {days}? Wypełnij do: {deadline}.',
  late: '{name}: zmiana już trwa, a nikt nie zaznaczył przyjścia.',
  noshow: '{name}: pół godziny po początku zmiany nadal brak w pracy.',
  sick: 'Nie przyjdę: {days} (choroba).',
  child: 'Nie przyjdę: {days} (opieka nad dzieckiem).',
  ondemand: 'Nie przyjdę: {days} (urlop na żądanie).',
  other: 'Nie przyjdę: {days} (inny powód).',
}

/**
 * A message added to the Polish table must be added to the others too, or they no longer compile.
 * Only the keys are compared, not the places inside the texts.
 */
type MessageTexts = typeof polish

/**
 * Places must be spelled as in the Polish text, since callers fill them by name; their order
 * within the sentence is free.
 */
const english: MessageTexts = {
  cover: 'We are looking for somebody for this shift: {shift}. Can you come?',
  give: '{name} gives a shift away: {shift}. Will you take it?',
  swap: '{name} suggests a swap. You take: {shift}. You give: {other}.',
  allowGive: '{name} gives a shift away: {shift}. {taker} takes it.',
  allowSwap: '{name} and {taker} want to swap: {shift} for {other}.',
  swapDeclined: '{name} can’t swap. You keep your shift: {shift}.',
  giveDeclined: 'Nobody can take your shift: {shift}. You keep it.',
  coverDeclined: 'Nobody who was asked can take this shift: {shift}. Ask somebody else.',
  published: 'New schedule: {days}.',
  changed: 'Your hours have changed: {days}.',
  availability: 'When can you work: {days}? Fill it in by: {deadline}.',
  late: '{name}: the shift has begun, but nobody has clocked in.',
  noshow: '{name}: still not at work half an hour into the shift.',
  sick: 'I can’t come: {days} (sick).',
  child: 'I can’t come: {days} (looking after a child).',
  ondemand: 'I can’t come: {days} (leave at short notice).',
  other: 'I can’t come: {days} (another reason).',
}

/**
 * A place that is renamed in one table has to be renamed in all three and where messageText is
 * called.
 */
const german: MessageTexts = {
  cover: 'Wir suchen jemanden für diese Schicht: {shift}. Kannst du kommen?',
  give: '{name} gibt eine Schicht ab: {shift}. Übernimmst du sie?',
  swap: '{name} schlägt einen Tausch vor. Du übernimmst: {shift}. Du gibst ab: {other}.',
  allowGive: '{name} gibt eine Schicht ab: {shift}. {taker} übernimmt sie.',
  allowSwap: '{name} und {taker} möchten tauschen: {shift} gegen {other}.',
  swapDeclined: '{name} kann nicht tauschen. Du behältst deine Schicht: {shift}.',
  giveDeclined: 'Niemand kann deine Schicht übernehmen: {shift}. Du behältst sie.',
  coverDeclined:
    'Keiner der Gefragten kann diese Schicht übernehmen: {shift}. Frag jemand anderen.',
  published: 'Neuer Dienstplan: {days}.',
  changed: 'Deine Arbeitszeiten haben sich geändert: {days}.',
  availability: 'Wann kannst du arbeiten: {days}? Trag es ein bis: {deadline}.',
  late: '{name}: Die Schicht läuft schon, aber niemand hat sich angemeldet.',
  noshow: '{name}: eine halbe Stunde nach Schichtbeginn noch nicht da.',
  sick: 'Ich kann nicht kommen: {days} (krank).',
  child: 'Ich kann nicht kommen: {days} (Kinderbetreuung).',
  ondemand: 'Ich kann nicht kommen: {days} (kurzfristiger Urlaub).',
  other: 'Ich kann nicht kommen: {days} (anderer Grund).',
}

/**
 * Polish is left out because messageText falls back to it.
 */
const texts: Record<string, MessageTexts> = { en: english, de: german }

/** Days and shifts are written in the reader's language, too; names stay as they are. */
export function messageText(
  key: keyof MessageTexts,
  places: Record<string, string | Written>,
): Written {
  // Nothing is filled in until the language is known, so one message can be kept and written
  // several times.
  return (language) => {
    // Each name gets its braces here, so callers pass days and not {days}. A plain string goes in
    // unchanged, while a function is called with the reader's language.
    const filled = Object.entries(places).map(([place, text]) => [
      `{${place}}`,
      typeof text === 'string' ? text : text(language),
    ])
    // For 'published' with the days '1–7 May', 'en' gives 'New schedule: 1–7 May.' and 'fr', which
    // has no table, gives 'Nowy grafik: 1–7 May.' Functions among the places are still asked for
    // 'fr' then, and need a fallback of their own.
    return fillText((texts[language] ?? polish)[key], Object.fromEntries(filled))
  }
}
