/*
 * Gives the folded table its French words by value, with the regional forms for 70, 80 and 90
 * beside the sums such as 60 + 10.
 */
import type { NumberWords } from '../numberWords'

/**
 * Eighty is one word because plainWords closes up "quatre-vingt": "quatre-vingt-dix" arrives as
 * "quatrevingt dix", 80 + 10 = 90. "Six" is found through the English entry.
 */
export const french: NumberWords = {
  numbers: {
    0: 'zéro',
    1: 'un une',
    2: 'deux',
    3: 'trois',
    4: 'quatre',
    5: 'cinq',
    7: 'sept',
    8: 'huit',
    9: 'neuf',
    10: 'dix',
    11: 'onze',
    12: 'douze',
    13: 'treize',
    14: 'quatorze',
    15: 'quinze',
    16: 'seize',
    20: 'vingt vingts',
    30: 'trente',
    40: 'quarante',
    50: 'cinquante',
    60: 'soixante',
    70: 'septante',
    80: 'quatrevingt quatrevingts huitante octante',
    90: 'nonante',
  },
  scales: {
    1000: 'mille',
  },
  fractions: {
    0.5: 'demi demie',
    0.25: 'quart quarts',
  },
}
