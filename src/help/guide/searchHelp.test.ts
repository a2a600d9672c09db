/*
 * Runs queries through the whole search, from folding and stemming to the order of the hits, and
 * checks separately how a snippet is cut and marked. Both rest on two small topics in Polish.
 */
import { beforeEach, expect, test } from 'vitest'
import { helpContent } from './helpContent'
import { helpSnippet } from './helpSnippet'
import type { HelpTopic } from './records'
import { searchHelp } from './searchHelp'
import { helpWordPattern } from './searchWords'

const orders = topic('sala', 'Praca na sali', {
  Zamówienie: 'Złóż zamówienie. Potwierdzenie przyjdzie na e\u2011mail.',
  Rachunek: 'Zamówienia przy stoliku płaci się razem albo osobno.',
})
const account = topic('konto', 'Twoje konto', { Hasło: 'Nowe hasło wyślemy e-mailem.' })

function topic(slug: string, title: string, pieces: Record<string, string>): HelpTopic {
  const search = Object.entries(pieces).map(([title, text]) => ({
    id: title,
    title,
    text,
    find: '',
  }))
  return { slug, title, lead: '', group: '', screen: '*', toc: [], html: '', search }
}

beforeEach(() => {
  helpContent.value = { lang: 'pl', topics: [orders, account], groups: [], find: {} }
})

// "zamowien" scores 6 in "Zamówienie" (5 for the title, 1 for the text) but 1 in "Rachunek", hence
// the order. Words may be spread: "praca" is found in the topic's title, "rachunek" in the piece.
// Single letters are dropped, which leaves "a b -" without words.
test.each([
  ['ZAMOWIENIU', ['Zamówienie', 'Rachunek']],
  ['zamówienia rachunki', ['Rachunek']],
  ['email', ['Zamówienie', 'Hasło']],
  ['e-maile, hasla!', ['Hasło']],
  ['praca rachunek', ['Rachunek']],
  ['a b -', []],
  ['pizza', []],
])('%j finds %j', (query, found) => {
  expect(searchHelp(query).map(({ title }) => title)).toEqual(found)
})

/**
 * Each repeat ends in a blank. The first phrase takes 14 characters, so the find is at 20 × 14 + 5
 * = 285, and the excerpt runs from the first word after 235 to the last blank before 415.
 */
const many = (text: string) => `${text} `.repeat(20)

test.each([
  ['Złóż zamówienie teraz', 'Złóż [zamówienie] teraz'],
  ['Nic takiego', 'Nic takiego'],
  [
    `${many('Żółte kartki.')}Ósme zamówienie (№ 8) czeka. ${many('Dalej nic.')}`,
    `… Żółte kartki. Żółte kartki. Żółte kartki. Ósme [zamówienie] (№ 8) czeka. ${'Dalej nic. '.repeat(9)}Dalej …`,
  ],
])('the snippet is cut between words and marks what was found', (text, snippet) => {
  const pieces = helpSnippet(text, [helpWordPattern('zamowien')])
  expect(pieces.map(({ t, hit }) => (hit ? `[${t}]` : t)).join('')).toBe(snippet)
})
