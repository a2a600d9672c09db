import type { VoiceToken } from './orderTokens'

type Word = Pick<VoiceToken, 'raw' | 'fold' | 'num'>

/**
 * How much a spoken word is one of a name, from 0 to 1. Endings change with the sentence
 * ("margherity", "margherita"), so what counts is how the words begin.
 */
export function tokenSimilarity(spoken: Word, named: Word): number {
  if (spoken.fold === named.fold) return 1
  if (spoken.num !== undefined && named.num !== undefined) return spoken.num === named.num ? 1 : 0
  if (/\d/.test(spoken.fold + named.fold)) return 0
  const similarity = stemSimilarity(spoken, named)
  if (similarity || !/ek( |$)/.test(`${spoken.fold} ${named.fold}`)) return similarity
  return stemSimilarity(withFixedE(spoken), withFixedE(named))
}

/** Polish drops the last "e" of a word when it is bent: "pączek", "pączki". */
function withFixedE({ raw, fold }: Word): Word {
  return { raw, fold: fold.replace(/ek$/, 'k') }
}

function stemSimilarity(a: Word, b: Word): number {
  const common = commonStart(a.fold, b.fold)
  const rests = [a.fold.length - common, b.fold.length - common]
  const longer = Math.max(...rests)
  const shorter = Math.min(...rests)
  const isSame =
    common >= 6
      ? longer <= 4 || (longer === 5 && shorter <= 1)
      : common === 5
        ? longer <= 3 || (longer === 4 && shorter <= 1)
        : common === 4
          ? longer <= 3
          : // So short a beginning has to agree in its accents, too.
            common === 3 && longer <= 2 && a.raw.slice(0, 3) === b.raw.slice(0, 3)
  return isSame ? 0.9 - 0.02 * (longer + shorter) : 0
}

function commonStart(a: string, b: string): number {
  let length = 0
  while (length < a.length && a[length] === b[length]) length++
  return length
}
