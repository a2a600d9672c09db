import type { VoiceToken } from './orderTokens'
import type { Name, VoiceMenu, VoiceMenuItem } from './voiceMenu'
import { tokenSimilarity } from './wordSimilarity'

/** How one name fits the words from a place on. */
interface SpanMatch {
  score: number
  /** After the last word that belongs to it. */
  end: number
  /** Every telling word of the name was said, and every figure in it. */
  full: boolean
  /** Telling words that were not said. */
  missing: number
  /** Telling words that were said, with those of the category. */
  covered: number
  /** Places of the words that were said exactly as they are written. */
  exact: readonly number[]
}

/** The dishes that fit best from a place on, the best first. */
export interface ItemMatch {
  ids: readonly string[]
  end: number
  full: boolean
  missing: number
  exact: readonly number[]
}

/** Differences in the score below this say nothing. */
const nearly = 0.03
const roughly = 0.15
/** Sums of decimals are a little off. */
const tiny = 1e-9

const noName: Name = []

/** Finds dishes and their options in the words of one phrase. */
export function menuMatcher(tokens: readonly VoiceToken[], menu: VoiceMenu) {
  const { words, vocabulary, items, namedBy } = menu
  const similarities = tokens.map((token) =>
    Float64Array.from(vocabulary, (named) => tokenSimilarity(token, named)),
  )
  const optionsOf = new Map(items.map(({ id, options }) => [id, options]))
  const found = new Map<string, ItemMatch | undefined>()

  /** Words that a name may or may not have. */
  function isPassedOver({ fold }: VoiceToken, sizesTell = false): boolean {
    return words.weak.has(fold) || (!sizesTell && words.sizes.has(fold))
  }

  /** The word of the name that fits a spoken one best, the first of equals; -1 without any. */
  function bestWord(place: number, name: Name, used: ReadonlySet<number>): number {
    let best = -1
    let highest = 0
    name.forEach(({ word }, index) => {
      const similarity = similarities[place]?.[word] ?? 0
      if (similarity <= highest || used.has(index)) return
      best = index
      highest = similarity
    })
    return best
  }

  function matchSpan(
    start: number,
    bound: number,
    { name = noName, category = noName, sizesTell = false }: SpanPattern,
  ): SpanMatch | undefined {
    const tells = ({ weak, size }: Name[number]) => !weak && (sizesTell || !size)
    const usedName = new Set<number>()
    const usedCategory = new Set<number>()
    const exact: number[] = []
    let score = 0
    let end = start
    let covered = 0

    for (let place = start; place < bound; place++) {
      const token = tokens[place]
      if (!token || (token.sep && place > start)) break
      const inName = bestWord(place, name, usedName)
      const inCategory = inName < 0 ? bestWord(place, category, usedCategory) : -1
      const named = name[inName] ?? category[inCategory]
      if (named) {
        const similarity = similarities[place]?.[named.word] ?? 0
        const isTelling = inName < 0 || tells(named)
        if (inName < 0) usedCategory.add(inCategory)
        else {
          usedName.add(inName)
          if (similarity === 1) exact.push(place)
        }
        score += isTelling ? similarity : 0.2 * similarity
        if (isTelling) covered++
        end = place + 1
      } else if (!isPassedOver(token, sizesTell)) break
    }

    if (!covered) return undefined
    const unsaid = name.filter((_, index) => !usedName.has(index))
    const missing = unsaid.filter(tells).length
    const isNamed = name.some((named, index) => tells(named) && usedName.has(index))
    const full = isNamed && !missing && !unsaid.some(({ figure }) => figure)
    return { score, end, full, missing, covered, exact }
  }

  function matchItem({ names, category }: VoiceMenuItem, start: number, bound: number) {
    const matches = names.flatMap((name) => matchSpan(start, bound, { name, category }) ?? [])
    if (!matches.length) return category.length ? matchSpan(start, bound, { category }) : undefined
    return matches.reduce((best, match) => (fitsBetter(match, best) ? match : best))
  }

  function bestItemAt(start: number, bound = tokens.length): ItemMatch | undefined {
    const key = `${start} ${bound}`
    if (!found.has(key)) found.set(key, start < bound ? findItems(start, bound) : undefined)
    return found.get(key)
  }

  /** The dishes that have anything to do with the first word that tells something. */
  function itemsNamedFrom(start: number, bound: number): VoiceMenuItem[] {
    const places = new Set<number>()
    for (let place = start; place < bound; place++) {
      const token = tokens[place]
      if (!token || (token.sep && place > start)) break
      similarities[place]?.forEach((similarity, word) => {
        if (similarity) for (const item of namedBy[word] ?? []) places.add(item)
      })
      if (!isPassedOver(token)) break
    }
    return items.filter((_, place) => places.has(place))
  }

  function findItems(start: number, bound: number): ItemMatch | undefined {
    let fitting = itemsNamedFrom(start, bound).flatMap((item) => {
      const match = matchItem(item, start, bound)
      return match ? [{ ...match, item }] : []
    })
    const covered = Math.max(...fitting.map((one) => one.covered))
    fitting = fitting.filter((one) => one.covered === covered)
    const isFull = fitting.some(({ full }) => full)
    if (isFull) fitting = fitting.filter(({ full }) => full)
    const lowest = Math.max(...fitting.map(({ score }) => score)) - (isFull ? nearly : roughly)
    fitting = fitting.filter(({ score }) => score >= lowest - tiny)
    const furthest = Math.max(...fitting.map(({ end }) => end))
    fitting = fitting
      .filter(({ end }) => end === furthest)
      .sort((a, b) => a.missing - b.missing || b.score - a.score)
    if (!isFull) fitting = simplest(fitting)
    const [first] = fitting
    if (!first) return undefined
    const { end, full, missing, exact } = first
    return { ids: fitting.map(({ item }) => item.id), end, full, missing, exact }
  }

  /** The option of a dish that is named from here on; nothing when two fit alike. */
  function matchOption(
    start: number,
    itemId: string,
    { removes = false, wholeName = false } = {},
  ): { id: string; end: number } | undefined {
    let best: (SpanMatch & { id: string }) | undefined
    let isUnclear = false
    for (const option of optionsOf.get(itemId) ?? []) {
      if (option.removes !== removes) continue
      const [match] = option.names
        .flatMap((name) => matchSpan(start, tokens.length, { name, sizesTell: true }) ?? [])
        .filter(({ full }) => full || !wholeName)
        .sort((a, b) => b.score - a.score)
      if (!match) continue
      const ahead = best ? match.score - best.score : Infinity
      if (ahead > nearly + tiny) {
        best = { ...match, id: option.id }
        isUnclear = false
      } else if (ahead >= -nearly - tiny) isUnclear = true
    }
    return isUnclear ? undefined : best
  }

  return { bestItemAt, matchOption }
}

interface SpanPattern {
  name?: Name
  category?: Name
  /** "Large" is what an option says, but only a part of what a dish is called. */
  sizesTell?: boolean
}

function fitsBetter(a: SpanMatch, b: SpanMatch): boolean {
  const ahead =
    a.covered - b.covered ||
    Number(a.full) - Number(b.full) ||
    b.missing - a.missing ||
    a.score - b.score
  return ahead > 0
}

/** "Kawa" alone is the plain coffee, not the one with a longer name, if only one is that plain. */
function simplest<Match extends { item: VoiceMenuItem }>(matches: Match[]): Match[] {
  const plain = matches.filter(
    ({ item }) => !matches.some((other) => isProperPart(other.item.core, item.core)),
  )
  return plain.length === 1 ? plain : matches
}

function isProperPart(part: ReadonlySet<string>, whole: ReadonlySet<string>): boolean {
  return part.size > 0 && part.size < whole.size && [...part].every((word) => whole.has(word))
}
