/*
 * Keeps most Turkish words for a table of their own, so that short ones like "on" and "bin" do not
 * become pieces of compounds through this set.
 */
import type { NumberWords } from '../numberWords'

/**
 * "Bir buçuk" is 1 + 0.5 = 1.5, and "yarım" with nothing before it is 0.5.
 */
export const turkish: NumberWords = {
  numbers: {
    0: 'sıfır',
    1: 'bir',
    2: 'iki',
    3: 'üç',
    4: 'dört',
    5: 'beş',
    6: 'altı',
    7: 'yedi',
    8: 'sekiz',
    9: 'dokuz',
    10: 'on',
    20: 'yirmi',
    30: 'otuz',
    40: 'kırk',
    50: 'elli',
    60: 'altmış',
    70: 'yetmiş',
    80: 'seksen',
    90: 'doksan',
  },
  hundred: 'yüz',
  scales: {
    1000: 'bin',
    1000000: 'milyon',
  },
  addedFractions: { 0.5: 'buçuk yarım' },
}

/**
 * A true fraction, unlike "buçuk": "üç çeyrek" is 3 × 0.25 = 0.75.
 */
export const turkishFractions: NumberWords = {
  fractions: { 0.25: 'çeyrek' },
}
