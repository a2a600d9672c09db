/*
 * Keeps the English words in two sets, because whole numbers are looked up exactly as written and
 * fractions in the folded table that compounds are split with.
 */
import type { NumberWords } from '../numberWords'

/**
 * "Twenty three hundred" adds up 20 + 3 before "hundred" multiplies it: 2300.
 */
export const english: NumberWords = {
  numbers: {
    0: 'zero',
    1: 'one',
    2: 'two',
    3: 'three',
    4: 'four',
    5: 'five',
    6: 'six',
    7: 'seven',
    8: 'eight',
    9: 'nine',
    10: 'ten',
    11: 'eleven',
    12: 'twelve',
    13: 'thirteen',
    14: 'fourteen',
    15: 'fifteen',
    16: 'sixteen',
    17: 'seventeen',
    18: 'eighteen',
    19: 'nineteen',
    20: 'twenty',
    30: 'thirty',
    40: 'forty',
    50: 'fifty',
    60: 'sixty',
    70: 'seventy',
    80: 'eighty',
    90: 'ninety',
  },
  hundred: 'hundred',
  scales: {
    1000: 'thousand',
    1000000: 'million',
  },
}

/**
 * Multiplies the number just before it: "three quarters" is 3 × 0.25 = 0.75, and "quarter" alone
 * is 0.25.
 */
export const englishFractions: NumberWords = {
  fractions: {
    0.5: 'half',
    0.25: 'quarter quarters',
  },
}
