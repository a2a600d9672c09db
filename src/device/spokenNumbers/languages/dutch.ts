/*
 * Gives the folded table of numberWordTable.ts its Dutch words by value, where they also serve as
 * pieces of compounds.
 */
import type { NumberWords } from '../numberWords'

/**
 * Both spellings of "enhalf" fold to one key. It has to stay an added fraction: "tweeënhalf" is 2
 * + 0.5 = 2.5, while a plain "half" behind "twee" would make 2 × 0.5 = 1.
 */
export const dutch: NumberWords = {
  numbers: {
    0: 'nul',
    1: 'een één',
    2: 'twee',
    3: 'drie',
    5: 'vijf',
    6: 'zes',
    7: 'zeven',
    9: 'negen',
    10: 'tien',
    12: 'twaalf',
    13: 'dertien',
    14: 'veertien',
    15: 'vijftien',
    16: 'zestien',
    17: 'zeventien',
    18: 'achttien',
    19: 'negentien',
    20: 'twintig',
    30: 'dertig',
    40: 'veertig',
    50: 'vijftig',
    60: 'zestig',
    70: 'zeventig',
    80: 'tachtig',
    90: 'negentig',
    1.5: 'anderhalf',
  },
  hundred: 'honderd',
  scales: {
    1000: 'duizend',
    1000000: 'miljoen',
  },
  fractions: {
    0.5: 'half halve',
    0.25: 'kwart',
  },
  addedFractions: {
    0.5: 'enhalf ënhalf',
  },
}
