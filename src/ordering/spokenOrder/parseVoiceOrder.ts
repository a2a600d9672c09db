import { menuMatcher, type ItemMatch } from './matchMenu'
import { tokenizeOrder, type VoiceToken } from './orderTokens'
import type { VoiceMenu } from './voiceMenu'

/** A dish that was said. */
interface SpokenLine {
  kind: 'line'
  /** Of the menu item. */
  id: string
  qty: number
  note: string
  optionIds: string[]
  said: string
}

/** Words that fit several dishes, or one dish that they name only in part. */
interface SpokenChoice {
  kind: 'choice'
  ids: readonly string[]
  qty: number
  note: string
  said: string
  /** There are words with it that fit none of the dishes. */
  unsure: boolean
}

/** Words that name nothing on the menu. */
interface UnknownWords {
  kind: 'unknown'
  qty?: number
  said: string
}

export type VoiceOrderRow = SpokenLine | SpokenChoice | UnknownWords

/** What the words after a dish do to the dish; after an "and", the next word does so too. */
type Addition = 'option' | 'without' | 'note'

/** Reads an order as guests say it: "dwie margherity bez cebuli i cola". */
export function parseVoiceOrder(text: string, menu: VoiceMenu): VoiceOrderRow[] {
  const { words } = menu
  const tokens = tokenizeOrder(text, words)
  const { bestItemAt, matchOption } = menuMatcher(tokens, menu)

  const rows: VoiceOrderRow[] = []
  /** The dish to which the next words may belong. */
  let current: SpokenLine | SpokenChoice | undefined
  let hasQty = false
  let nameWords: VoiceToken[] = []
  /** A number that waits for its dish. */
  let pendingQty: number | undefined
  /** What the last words did, for the very next one. */
  let addition: Addition | undefined
  /** Dishes with more telling words in their names than were said. */
  const partlyNamed = new Set<VoiceOrderRow>()
  /** Rows that begin something else than the words before them. */
  const apart = new Set<VoiceOrderRow>()
  /** After the last word that belongs to a row. */
  let rowsEnd = 0

  function said(from: number, to: number): string {
    const spoken = tokens.slice(from, to)
    return spoken.map(({ raw }) => raw).join(' ')
  }

  function extend(row: VoiceOrderRow, from: number, to: number) {
    row.said = `${row.said} ${said(from, to)}`
    rowsEnd = to
  }

  /** The word at a place if it follows the one before without a pause. */
  function spokenOn(place: number): VoiceToken | undefined {
    return tokens[place]?.sep ? undefined : tokens[place]
  }

  /** Where words that aren't on the menu end. */
  function nextStop(from: number): number {
    const small = [words.fillers, words.conjunctions, words.without, words.with]
    const end = tokens.findIndex((token, place) => {
      if (place < from) return false
      const { fold, sep, num } = token
      return sep || num !== undefined || small.some((one) => one.has(fold)) || !!bestItemAt(place)
    })
    return end < 0 ? tokens.length : end
  }

  /** Two dishes that are said without a pause stay two: "sok jabłko". */
  function itemAt(start: number): ItemMatch | undefined {
    const match = bestItemAt(start)
    if (!match) return undefined
    for (let place = start + 1; place < match.end; place++) {
      if (match.exact.includes(place)) continue
      const alone = bestItemAt(place, place + 1)
      const isOther = alone?.full && alone.exact.includes(place) && !sharesItem(alone, match)
      if (isOther) return bestItemAt(start, place) ?? match
    }
    return match
  }

  /** "…, piwo", "…i jeszcze piwo", "…dwa piwa": none of them goes on with the words before. */
  function isOther(place: number): boolean {
    const isAnd = tokens.slice(rowsEnd, place).some(({ fold }) => words.conjunctions.has(fold))
    const isPause = tokens.slice(rowsEnd, place + 1).some(({ sep }) => sep)
    return isAnd || isPause || pendingQty !== undefined
  }

  function addRow(row: SpokenLine | SpokenChoice, end: number) {
    rowsEnd = end
    hasQty = pendingQty !== undefined
    pendingQty = undefined
    rows.push(row)
    current = row
  }

  /** Adds an option to the current dish if one is named after the word at this place. */
  function addOption(place: number, isWithout: boolean): number | undefined {
    if (current?.kind !== 'line') return undefined
    const option = matchOption(place + 1, current.id, { removes: isWithout })
    if (!option) return undefined
    current.optionIds = [...new Set([...current.optionIds, option.id])]
    extend(current, place, option.end)
    return option.end
  }

  /**
   * A dish that was named only in part is no more than a guess once there are words that it doesn't
   * explain: whoever wants a Hawaiian pizza doesn't want the only pizza on the card.
   */
  function doubt(row: VoiceOrderRow | undefined): SpokenChoice | undefined {
    if (row?.kind === 'choice') return row
    if (row?.kind !== 'line' || !partlyNamed.has(row) || row.optionIds.length) return undefined
    const { id, optionIds: _, ...common } = row
    const question: SpokenChoice = { ...common, kind: 'choice', ids: [id], unsure: true }
    rows[rows.indexOf(row)] = question
    if (apart.has(row)) apart.add(question)
    if (current === row) current = question
    return question
  }

  /** "…bez cebuli i czosnku" */
  function goOnWithList(place: number, { fold, sep }: VoiceToken, before?: Addition) {
    const next = spokenOn(place + 1)
    const goesOn = words.conjunctions.has(fold) && !sep && next && next.num === undefined
    if (!before || !current || !goesOn) return undefined
    const optionEnd = addOption(place, before === 'without')
    const other = bestItemAt(place + 1)
    const isNoDish = !other || (before === 'without' && !other.full && other.ids.length > 1)
    if (!optionEnd && (before === 'option' || !isNoDish)) return undefined
    addition = before
    if (optionEnd) return optionEnd
    const end = nextStop(place + 2)
    current.note = `${current.note} ${said(place, end)}`.trim()
    extend(current, place, end)
    return end
  }

  /** "2 cole", "cola x2", "cola dwie sztuki" */
  function takeNumber(place: number, { num, sep }: VoiceToken, match?: ItemMatch) {
    if (num === undefined) return undefined
    const following = bestItemAt(place + 1)
    const isInName = match && match.end > place + 1 && (!following || sharesItem(following, match))
    if (isInName) return startItem(place, match)

    const isNameOfMore = following && following.end > place + 2
    const hasUnit = words.units.has(spokenOn(place + 1)?.fold ?? '') && !isNameOfMore
    const end = place + (hasUnit ? 2 : 1)
    const before = tokens[place - 1]?.fold ?? ''
    // "…i dwa kieliszki czerwonego": what follows an "and" is another dish.
    const isOfCurrent =
      !sep &&
      !words.conjunctions.has(before) &&
      (hasUnit || before === 'x' || !spokenOn(end) || !bestItemAt(end))
    if (current && pendingQty === undefined && !hasQty && isOfCurrent) {
      current.qty = num
      extend(current, place, end)
      hasQty = true
    } else pendingQty = num
    return end
  }

  /** "…bez cebuli", "…z lodem" */
  function addWish(place: number, { fold, sep }: VoiceToken) {
    const isWithout = words.without.has(fold)
    if (!current || sep || !(isWithout || words.with.has(fold))) return undefined
    const optionEnd = addOption(place, isWithout)
    if (optionEnd) {
      addition = isWithout ? 'without' : 'option'
      return optionEnd
    }
    if (!isWithout && isDishBeside(place + 1)) return place + 1
    if (!spokenOn(place + 1)) return undefined
    const end = nextStop(place + 2)
    const row: SpokenLine | SpokenChoice = (!isWithout && doubt(current)) || current
    row.note = [row.note, said(place, end)].filter(Boolean).join(', ')
    extend(row, place, end)
    addition = isWithout ? 'without' : 'note'
    return end
  }

  /**
   * "Margherita z colą" are two dishes, "cola z lodem" is one: short words change too much with the
   * sentence to tell ice from ice cream.
   */
  function isDishBeside(place: number): boolean {
    const match = bestItemAt(place)
    // "…i raz z mięsem": the number has begun another dish.
    if (pendingQty !== undefined) return !!match
    if (!match?.full) return false
    return tokens
      .slice(place, match.end)
      .every(({ fold }, index) => match.exact.includes(place + index) || fold.length > 5)
  }

  function takeItem(place: number, { fold }: VoiceToken, match?: ItemMatch) {
    if (!match || words.conjunctions.has(fold)) return undefined
    const isSmallWord = words.fillers.has(fold) || words.units.has(fold)
    if (isSmallWord && !(match.full && match.end >= place + 2)) return undefined
    return startItem(place, match)
  }

  /** Adds the dish with the options that follow it directly. */
  function startItem(start: number, { ids, end, missing }: ItemMatch): number {
    const small = [words.sizes, words.weak, words.conjunctions]
    nameWords = tokens
      .slice(start, end)
      .filter(({ fold, num }) => num === undefined && !small.some((one) => one.has(fold)))
    // Nothing divides it from words that mean something else: "zupa dnia" is no "lunch dnia".
    const isRunOn = rows.length > 0 && rowsEnd === start && !tokens[start]?.sep
    const common = { qty: pendingQty ?? 1, note: '', said: said(start, end) }
    const [id = ''] = ids
    if (ids.length > 1) {
      const question: SpokenChoice = { kind: 'choice', ids, unsure: false, ...common }
      if (isOther(start)) apart.add(question)
      addRow(question, end)
      return end
    }
    const line: SpokenLine = { kind: 'line', id, optionIds: [], ...common }
    if (missing) partlyNamed.add(line)
    if (isOther(start)) apart.add(line)
    addRow(line, end)
    let place = end
    while (spokenOn(place)) {
      const option = matchOption(place, id, { wholeName: true })
      if (!option) break
      if (words.with.has(tokens[place]?.fold ?? '')) addition = 'option'
      if (!line.optionIds.includes(option.id)) line.optionIds.push(option.id)
      extend(line, place, option.end)
      place = option.end
    }
    if (isRunOn) doubt(line)
    return place
  }

  /** "Kawa mała i duża": the same dish once more, in another size. */
  function repeatInSize(place: number, token: VoiceToken) {
    if (!words.sizes.has(token.fold) || !current || !nameWords.length) return undefined
    const named = [...nameWords, token].map((word) => ({ ...word, sep: false }))
    const match = menuMatcher(named, menu).bestItemAt(0)
    const [id, ...others] = match?.ids ?? []
    if (!id || others.length || match?.end !== named.length) return undefined
    const qty = pendingQty ?? 1
    addRow({ kind: 'line', id, qty, note: '', optionIds: [], said: token.raw }, place + 1)
    return place + 1
  }

  function skipSmallWord(place: number, { fold }: VoiceToken) {
    const { fillers, units, with: withWords, weak, conjunctions, sizes } = words
    const small = [fillers, units, withWords, weak, conjunctions, sizes]
    return small.some((one) => one.has(fold)) ? place + 1 : undefined
  }

  function keepUnknown(place: number): number {
    const end = nextStop(place + 1)
    const isApart = isOther(place)
    const question = isApart ? undefined : doubt(rows.at(-1))
    if (question) {
      extend(question, place, end)
      question.unsure = true
    } else {
      const row: UnknownWords = { kind: 'unknown', qty: pendingQty, said: said(place, end) }
      if (isApart) apart.add(row)
      rows.push(row)
      pendingQty = undefined
      rowsEnd = end
    }
    current = undefined
    nameWords = []
    hasQty = false
    return end
  }

  let place = 0
  for (let token = tokens[0]; token; token = tokens[place]) {
    const match = itemAt(place)
    const before = addition
    addition = undefined
    place =
      goOnWithList(place, token, before) ??
      takeNumber(place, token, match) ??
      addWish(place, token) ??
      takeItem(place, token, match) ??
      repeatInSize(place, token) ??
      skipSmallWord(place, token) ??
      keepUnknown(place)
  }
  if (pendingQty !== undefined) rows.push({ kind: 'unknown', said: String(pendingQty) })

  // Words before a question belong to it: "lemoniada woda" asks which water, if any.
  return rows.reduceRight<VoiceOrderRow[]>((joined, row) => {
    const [next, ...later] = joined
    const isOfNext = row.kind === 'unknown' && next?.kind === 'choice' && !apart.has(next)
    if (!isOfNext) return [row, ...joined]
    const qty = next.qty === 1 ? (row.qty ?? 1) : next.qty
    const question = { ...next, qty, said: `${row.said} ${next.said}`, unsure: true }
    if (apart.has(row)) apart.add(question)
    return [question, ...later]
  }, [])
}

function sharesItem(a: ItemMatch, b: ItemMatch): boolean {
  return a.ids.some((id) => b.ids.includes(id))
}
