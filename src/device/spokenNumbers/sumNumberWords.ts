import { addMarker } from './markAddedFractions'
import { normalizeNumberWord } from './normalizeNumberWord'
import { findNumberWord, isFractionWord, numberWordTable } from './numberWordTable'
import type { NumberWord } from './numberWords'
import { readDigitNumber } from './readDigitNumber'
import { splitCompoundNumber } from './splitCompoundNumber'

interface Sum {
  total: number
  /** What has been said since the last thousand or million. */
  group: number
  /** The number just before, which a fraction or a hundred multiplies. */
  unit?: number
  found: boolean
}

/** Adds up what the words of a text say, passing over those that are no numbers. */
export function sumNumberWords(words: string[]): number | null {
  const sum: Sum = { total: 0, group: 0, found: false }
  for (const index of words.keys()) {
    const meanings = meaningsAt(words, index)
    if (!meanings.length) delete sum.unit
    for (const meaning of meanings) add(sum, meaning)
  }
  return sum.found ? sum.total + sum.group : null
}

function add(sum: Sum, { kind, value }: NumberWord) {
  const { unit } = sum
  if (kind === 'hundreds' && unit === undefined) return
  delete sum.unit
  sum.found = true
  switch (kind) {
    case 'number':
      sum.group += value
      sum.unit = value
      break
    case 'hundred':
    case 'hundreds':
      sum.group = (sum.group || 1) * value
      break
    case 'scale':
      sum.total += (sum.group || 1) * value
      sum.group = 0
      break
    case 'fraction':
      sum.group += unit === undefined ? value : unit * value - unit
      break
    case 'addedFraction':
      sum.group += value
  }
}

const one: NumberWord = { kind: 'number', value: 1 }

function meaningsAt(words: string[], index: number): NumberWord[] {
  const [word = '', next] = words.slice(index, index + 2)
  const folded = normalizeNumberWord(word)
  if (folded === 'o') return isRomanianOne(next) ? [one] : []
  if (folded === 'um') return isPortugueseOne(next) ? [one] : []
  const known = findNumberWord(word)
  if (known) return [known]
  const pieces = splitCompoundNumber(folded)
  if (pieces) return pieces.flatMap((piece) => numberWordTable.get(piece) ?? [])
  const figures = readFigures(word)
  return figures === null ? [] : [{ kind: 'number', value: figures }]
}

/** "O sută" is one hundred; elsewhere "o" is an article, a preposition or a sigh. */
function isRomanianOne(next = ''): boolean {
  const known = numberWordTable.get(normalizeNumberWord(next))
  return known !== undefined && known.kind !== 'number'
}

/** "Um e meio" is one and a half; before a number, "um" is what Germans say while they think. */
function isPortugueseOne(next?: string): boolean {
  return next === undefined || next === addMarker || isRomanianOne(next) || isFractionWord(next)
}

/** Before a unit the one comma or point is a decimal one: "1,500 kg" is a kilo and a half. */
function readFigures(word: string): number | null {
  if (/^\d+[.,]\d+$/.test(word)) return Number(word.replace(',', '.'))
  return /^\d[\d.,]*$/.test(word) ? readDigitNumber(word) : null
}
