/*
 * Runs parseSpokenNumber over tables of examples, one test for each entry. The first table holds
 * spoken numbers grouped by language, the other two hold figures as people type them and amounts
 * with notes and coins. A new example needs only a new entry.
 */
import { describe, expect, test } from 'vitest'
import { parseSpokenNumber } from './parseSpokenNumber'

/**
 * From the text to the number expected, or null where the text holds none.
 */
type Cases = Record<string, number | null>

/** What waiters say in each language: counts, halves and quarters, hundreds, thousands, prices. */
const languages: Record<string, Cases> = {
  Polish: {
    'dwadzieścia pięć': 25,
    'tysiąc dwieście trzydzieści': 1230,
    'dwa i pół': 2.5,
    'trzy czwarte': 0.75,
    'dwa i trzy czwarte': 2.75,
    półtora: 1.5,
    'pół kilo': 0.5,
    'dwa przecinek pięć': 2.5,
    'dwanaście złotych pięćdziesiąt groszy': 12.5,
  },
  English: {
    'a hundred and twenty-five': 125,
    'twenty three hundred': 2300,
    'one and a half': 1.5,
    'three quarters': 0.75,
    'four point two': 4.2,
    '5 euro 20 cents': 5.2,
  },
  German: {
    fünfundzwanzig: 25,
    zweitausendfünfhundert: 2500,
    'zwei und ein halb': 2.5,
    dreieinhalb: 3.5,
    anderthalb: 1.5,
    'zwölf Komma fünf': 12.5,
  },
  Dutch: { vijfentwintig: 25, tweeëntwintig: 22, honderdtwintig: 120, tweeënhalf: 2.5 },
  Spanish: {
    'ciento veinte': 120,
    'treinta y cinco': 35,
    'mil quinientos': 1500,
    'dos y medio': 2.5,
  },
  French: {
    'quatre-vingt-dix': 90,
    'vingt et un': 21,
    'deux virgule cinq': 2.5,
    'trois et demi': 3.5,
  },
  Italian: { ventotto: 28, trecentocinquanta: 350, duemila: 2000, 'due e mezzo': 2.5 },
  Portuguese: { 'vinte e um': 21, 'duzentos e dez': 210, 'um e meio': 1.5, 'um dois': 2 },
  Russian: { 'сто двадцать пять': 125, 'два с половиной': 2.5, полтора: 1.5, полкило: 0.5 },
  Ukrainian: { 'сто п’ять': 105, "дев'яносто дві": 92, 'дві з половиною': 2.5, півлітра: 0.5 },
  Czech: { 'dvě stě': 200, 'pět set třicet': 530, 'dva a půl': 2.5, půldruhého: 1.5, set: null },
  Romanian: {
    'o sută': 100,
    'două sute cinci': 205,
    'doi și jumătate': 2.5,
    'trei sferturi': 0.75,
  },
  Turkish: { 'YÜZ YİRMİ BEŞ': 125, 'iki bin': 2000, 'bir buçuk': 1.5, 'iki virgül beş': 2.5 },
}

// Each language becomes a group of its own, so a failure names both the language and the phrase.
// "Set" expects null because it multiplies only a number before it: "pět set třicet" is 5 × 100 +
// 30 = 530.
describe.each(Object.entries(languages))('%s', (_, cases) => {
  test.each(Object.entries(cases))('%s is %s', (said, number) => {
    expect(parseSpokenNumber(said)).toBe(number)
  })
})

/**
 * Three digits behind a single mark depend on what follows: "1,500" alone is 1500, but before a
 * unit it is 1.5. With both marks present, the later one is the decimal one.
 */
const written: Cases = {
  '1,5': 1.5,
  '12,50 zł': 12.5,
  '1.234,56': 1234.56,
  '1,234.56': 1234.56,
  '1 234,50 zł': 1234.5,
  '1,500': 1500,
  '1.500': 1500,
  '0,125': 125,
  '1,500 kg': 1.5,
  '1.500 kg': 1.5,
  '1.05 kg': 1.05,
  '1 200 g': 1200,
  '2½': 2.5,
  '2 1/2': 2.5,
  '3/4 kg': 0.75,
  '12 przecinek 50': 12.5,
  '-5': null,
  abc: null,
  '': null,
}

/**
 * A coin word decides how the rest is read: "12 zł 5 groszy" is 12 + 5 / 100 = 12.05, while
 * "dwanaście złotych pięćdziesiąt" names no coins and adds up to 12 + 50 = 62. In figures, "12 50"
 * needs no such word.
 */
const money: Cases = {
  '12 50': 12.5,
  '12 zł 50': 12.5,
  '12 zł 5 groszy': 12.05,
  'pięć złotych pięć groszy': 5.05,
  '1.234 euro 50 cents': 1234.5,
  'dwanaście złotych pięćdziesiąt': 62,
  'sto dwadzieścia groszy': 100.2,
  '20 groszy': 20,
}

// Both tables are merged by text, so a text standing in both would be tested only with its value
// from the second.
test.each(Object.entries({ ...written, ...money }))('"%s" is %s', (text, number) => {
  expect(parseSpokenNumber(text)).toBe(number)
})
