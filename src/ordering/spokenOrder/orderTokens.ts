import { foldText, withoutApostrophes, type VoiceWords } from './voiceWords'

/** One word or number of a text. */
export interface VoiceToken {
  /** The word in lower case, as it was said. */
  raw: string
  /** The word without accents, to be compared. */
  fold: string
  /** The word's number, if it is one. */
  num?: number
  /** A comma, a full stop or a line's end stands before it. */
  sep: boolean
}

const pieces = /(?<number>\d+(?:[.,]\d+)?)|(?<word>[\p{L}\p{M}'’ʼ]+)|(?<pause>[,;.!?\n]+)/gu

export function tokenizeOrder(text: string, { numbers }: VoiceWords): VoiceToken[] {
  const tokens: VoiceToken[] = []
  let sep = false
  for (const { 0: piece, groups = {} } of text.matchAll(pieces)) {
    const raw = withoutApostrophes(piece).toLowerCase().replace('.', ',')
    if (groups.pause) sep = true
    else if (raw) {
      const fold = foldText(raw)
      const num = /^\d+$/.test(raw) ? Number(raw) : numbers.get(fold)
      tokens.push({ raw, fold, sep, ...(num !== undefined && { num }) })
      sep = false
    }
  }
  return tokens
}
