/*
 * Runs spoken orders through the parser against small menus and compares the rows as short
 * strings. Each menu is built once and shared by its cases; the parser keeps its state within one
 * call, so the cases don't depend on each other. The tables cover quantities, options, notes and
 * doubtful matches, and later tests look at the words kept with a row, at similar names and at
 * other languages. The last table checks the typed search, which reads the same menu by other
 * rules.
 */
import { expect, test } from 'vitest'
import { parseVoiceOrder, type VoiceOrderRow } from './parseVoiceOrder'
import { searchMenuText } from './searchMenuText'
import { buildVoiceMenu, type SpokenMenuItem } from './voiceMenu'

const toppings = (...names: string[]) =>
  names.map((name) => ({ id: name, name, group: 'Dodatki', removes: false }))
/**
 * The minus in the id tells a left-out ingredient from a topping of the same name. With `removes`
 * set, the parser looks at these options only after a word such as "bez".
 */
const leftOut = (...names: string[]) =>
  names.map((name) => ({ id: `−${name}`, name, group: 'Skład', removes: true }))

/** A dish is known by its name. */
function dish(
  names: string | string[],
  category = '',
  options: SpokenMenuItem['options'] = [],
): SpokenMenuItem {
  // The first name doubles as the id, so expected rows show it even when an alias was said: "cola"
  // gives "Coca-Cola".
  const all = [names].flat()
  return { id: all[0] ?? '', names: all, category, options }
}

const menu = buildVoiceMenu(
  [
    dish(['Pizza Margherita', 'Margherita'], 'Pizza', [
      ...toppings('Ser', 'Szynka', 'Oliwki'),
      ...leftOut('Cebula', 'Oregano'),
    ]),
    dish('Pizza Salami', 'Pizza', toppings('Ser', 'Szynka')),
    dish('Pizza 4 sery', 'Pizza'),
    dish(['Coca-Cola', 'Cola'], 'Napoje'),
    dish('Fanta', 'Napoje'),
    dish('Woda niegazowana', 'Napoje'),
    dish('Woda gazowana', 'Napoje'),
    dish('Kawa mała', 'Kawy'),
    dish('Kawa duża', 'Kawy'),
    dish('Piwo', 'Piwa'),
  ],
  'pl',
)

/**
 * Here "kotlet" fits one dish but leaves "schabowy" unsaid, so further words can turn the line
 * into a question; "piwo" fits two dishes and is a question at once.
 */
const card = buildVoiceMenu(
  [
    dish('Kotlet schabowy'),
    dish(['Piwo bezalkoholowe', 'Piwo 0%']),
    dish('Piwo pszeniczne'),
    dish(['Lody domowe', 'Lody']),
    dish(['Lemoniada cytrynowa', 'Lem. cytryna']),
    ...[
      'Herbata',
      'Whisky',
      'Wino',
      'Zupa rybna',
      'Zupa grzybowa',
      'Lunch dnia',
      'Pierogi ruskie',
      'Pierogi z mięsem',
    ].map((name) => dish(name)),
  ],
  'pl',
)

/** "2 Pizza Margherita (−Cebula)", "? Woda gazowana | Woda niegazowana", "?? trzy" */
function written(row: VoiceOrderRow): string {
  // A missing quantity is dropped from the text. A number left over at the end of an order is
  // itself the said text, so "trzy" is written as "?? 3".
  if (row.kind === 'unknown') return ['??', row.qty, row.said].filter(Boolean).join(' ')
  const note = row.note && ` „${row.note}”`
  if (row.kind === 'choice') {
    return `?${row.unsure ? '!' : ''} ${row.qty} ${row.ids.join(' | ')}${note}`
  }
  const options = row.optionIds.length ? ` (${row.optionIds.join(', ')})` : ''
  return `${row.qty} ${row.id}${options}${note}`
}
const read = (text: string, of = menu) => parseVoiceOrder(text, of).map(written)

// A pause or an "and" decides where unknown words go. In "lemoniada woda" nothing divides them, so
// they join the question and make it unsure; in "sok, lemoniada woda" the comma keeps "sok" a row
// of its own. Likewise "cola, 2" leaves the number without a dish, while "cola 3" sets the
// quantity.
test.each([
  ['dwie margherity bez cebuli i cola', ['2 Pizza Margherita (−Cebula)', '1 Coca-Cola']],
  ['pizza margherita x2, cola 3', ['2 Pizza Margherita', '3 Coca-Cola']],
  ['poproszę dwie pizze salami z szynką', ['2 Pizza Salami (Szynka)']],
  [
    'margherita z szynką i oliwkami, bez oregano',
    ['1 Pizza Margherita (Szynka, Oliwki)', '?? bez oregano'],
  ],
  ['margherita bez cebuli i oregano', ['1 Pizza Margherita (−Cebula, −Oregano)']],
  ['cola z lodem', ['1 Coca-Cola „z lodem”']],
  ['cola bez lodu i cytryny', ['1 Coca-Cola „bez lodu i cytryny”']],
  ['margherita z colą', ['1 Pizza Margherita', '1 Coca-Cola']],
  ['woda', ['? 1 Woda niegazowana | Woda gazowana']],
  ['woda lemoniada', ['?! 1 Woda niegazowana | Woda gazowana']],
  ['woda i lemoniada', ['? 1 Woda niegazowana | Woda gazowana', '?? lemoniada']],
  ['lemoniada woda', ['?! 1 Woda niegazowana | Woda gazowana']],
  ['lemoniada i jeszcze woda', ['?? lemoniada', '? 1 Woda niegazowana | Woda gazowana']],
  ['sok, lemoniada woda', ['?? sok', '?! 1 Woda niegazowana | Woda gazowana']],
  ['lemoniada, trzy wody', ['?? lemoniada', '? 3 Woda niegazowana | Woda gazowana']],
  ['pizza', ['? 1 Pizza Margherita | Pizza Salami | Pizza 4 sery']],
  ['kawa mała i duża', ['1 Kawa mała', '1 Kawa duża']],
  ['cztery sery', ['1 Pizza 4 sery']],
  ['fanta 2 cola', ['1 Fanta', '2 Coca-Cola']],
  ['3 x piwo', ['3 Piwo']],
  ['cola, 2', ['1 Coca-Cola', '?? 2']],
  ['trzy', ['?? 3']],
  ['poproszę jeszcze', []],
  ['', []],
])('"%s" is understood', (text, rows) => {
  expect(read(text)).toEqual(rows)
})

// Only a partly named dish falls into doubt: "kotlet z jajkiem" becomes an unsure question, but
// "kotlet schabowy mielony" keeps its line and leaves "mielony" unknown. After "z", a word that
// isn't an exact match needs more than five letters to count as another dish, so "lodem" stays a
// note although Lody is on the card.
test.each([
  ['kotlet', ['1 Kotlet schabowy']],
  ['kotlet bez soli', ['1 Kotlet schabowy „bez soli”']],
  ['dwa kotlety mielone', ['?! 2 Kotlet schabowy']],
  ['mielony kotlet', ['?! 1 Kotlet schabowy']],
  ['kotlet i trzy mielone', ['1 Kotlet schabowy', '?? 3 mielone']],
  ['kotlet z jajkiem', ['?! 1 Kotlet schabowy „z jajkiem”']],
  ['kotlet schabowy mielony', ['1 Kotlet schabowy', '?? mielony']],
  ['piwo', ['? 1 Piwo bezalkoholowe | Piwo pszeniczne']],
  ['herbata z cytryną', ['1 Herbata „z cytryną”']],
  ['whisky z lodem', ['1 Whisky „z lodem”']],
  ['zupa dnia', ['? 1 Zupa rybna | Zupa grzybowa', '?! 1 Lunch dnia']],
  ['whisky i dwa kieliszki wina', ['1 Whisky', '2 Wino']],
  ['pierogi ruskie i dwa razy z mięsem', ['1 Pierogi ruskie', '2 Pierogi z mięsem']],
])('"%s" orders no dish that only sounds a little like it', (text, rows) => {
  expect(read(text, card)).toEqual(rows)
})

test('every row keeps the words for which it stands', () => {
  const said = (text: string) => parseVoiceOrder(text, menu).map((row) => row.said)
  // A number before the dish sets the quantity without entering the row's words; one after the
  // dish is appended to them, as in "cola 3".
  expect(said('dwie margherity bez cebuli i cola')).toEqual(['margherity bez cebuli', 'cola'])
  expect(said('pizza margherita x2, cola 3')).toEqual(['pizza margherita 2', 'cola 3'])
  expect(said('lemoniada woda')).toEqual(['lemoniada woda'])
  expect(said('kawa mała i duża')).toEqual(['kawa mała', 'duża'])
})

test('an exact name ends a dish that only resembles the words', () => {
  const juices = buildVoiceMenu(
    ['Sok pomarańczowy', 'Sok jabłkowy', 'Jabłko'].map((n) => dish(n)),
    'pl',
  )
  // "Jabłko" is a full and exact name by itself, so the first match is sought again with "sok"
  // alone, which fits both juices.
  expect(read('sok jabłko', juices)).toEqual(['? 1 Sok pomarańczowy | Sok jabłkowy', '1 Jabłko'])
  const burgers = buildVoiceMenu(
    ['Burger', 'Burger podwójny'].map((n) => dish(n)),
    'pl',
  )
  // Both dishes cover the one word, but only "Burger" has no telling word unsaid, and full matches
  // push out partial ones. With "podwójne" the longer name covers two words and wins.
  expect(read('burgery', burgers)).toEqual(['1 Burger'])
  expect(read('2 burgery podwójne', burgers)).toEqual(['2 Burger podwójny'])
})

test('other languages have their own small words, and the Polish ones beside them', () => {
  const english = buildVoiceMenu(
    [dish('Cheeseburger', '', leftOut('Onion')), dish(['Coca-Cola', 'Cola'])],
    'en',
  )
  const phrase = 'two cheeseburgers without onion and a cola please'
  expect(read(phrase, english)).toEqual(['2 Cheeseburger (−Onion) „and a”', '1 Coca-Cola'])
  expect(read('dwa cheeseburgery bez onion', english)).toEqual(['2 Cheeseburger (−Onion)'])
  const ukrainian = buildVoiceMenu([dish('Борщ')], 'uk')
  // The apostrophe counts as part of a word when the text is split, so "п'ять" stays one token and
  // can be looked up as 5.
  expect(read("п'ять борщів", ukrainian)).toEqual(['5 Борщ'])
})

// Beginnings of words are enough here, and the better fit comes first: "wo gaz" puts "Woda
// gazowana" ahead although the menu lists it second. Number words aren't turned into figures, so
// "cztery" finds nothing while "4" does.
test.each([
  ['wo gaz', ['Woda gazowana', 'Woda niegazowana']],
  ['pi', ['Pizza Margherita', 'Pizza Salami', 'Pizza 4 sery', 'Piwo']],
  ['4', ['Pizza 4 sery']],
  ['cztery', []],
  ['poproszę', []],
])('whoever types "%s" finds the dish', (text, found) => {
  expect(searchMenuText(text, menu)).toEqual(found)
})
