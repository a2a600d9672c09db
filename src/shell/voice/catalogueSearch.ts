import type { Router } from 'vue-router'
import { labelText, type LabelKey, type Labels } from '@/core/i18n/labels'
import type { VenueRole } from '@/core/session/roles'
import type { NavEntry } from '../navCatalogue'
import { navEntriesForRole } from '../screenCatalogue'
import { normalizeSearchText } from '../searchText'
import { stripCommandVerb } from './commandVerbs'
import { specialCommandOf, type CommandKind } from './specialCommands'

/** How well a phrase fits what was said. */
interface FindScore {
  words: number
  /** Letters of the words that fit exactly. */
  exact: number
  /** 1 for what staff call a screen, 0 for its title. */
  explicit: 0 | 1
}

/** A screen that answers what was said. */
export interface FindHit {
  target: NavEntry
  score: FindScore
}

export type VoiceMatch = { kind: 'special'; special: CommandKind } | { kind: 'go'; hit: FindHit }

/** What people may call a screen: its title, then its other names. */
export function navEntryPhrases({ labelKey, words }: NavEntry, labels: Labels): string[] {
  const title = normalizeSearchText(labelText(labels, labelKey))
  return title.length < 3 || words.includes(title) ? [...words] : [title, ...words]
}

/** What a heard sentence asks for. */
export function matchVoiceCommand(
  text: string,
  role: VenueRole | null,
  labels: Labels,
): VoiceMatch | null {
  const sentence = normalizeSearchText(text)
  const special = specialCommandOf(sentence)
  if (special) return { kind: 'special', special }
  if (!stripCommandVerb(sentence)) return null
  const said = sentence.split(' ')
  const hit = navEntriesForRole(role)
    .map((target) => ({ target, score: bestScore(target, said, labels) }))
    .reduce<FindHit | null>((best, { target, score }) => {
      if (!score || (best && compareFindScores(score, best.score) <= 0)) return best
      return { target, score }
    }, null)
  return hit && { kind: 'go', hit }
}

function bestScore(entry: NavEntry, said: string[], labels: Labels): FindScore | null {
  let best: FindScore | null = null
  for (const phrase of navEntryPhrases(entry, labels)) {
    const explicit = entry.words.includes(phrase) ? 1 : 0
    for (const score of spokenScores(phrase.split(' '), said, explicit)) {
      if (!best || compareFindScores(score, best) > 0) best = score
    }
  }
  return best
}

/** The words of a phrase must stand together, wherever in the sentence. */
function spokenScores(phrase: string[], said: string[], explicit: 0 | 1): FindScore[] {
  return said.flatMap((_, start) => {
    const heard = said.slice(start, start + phrase.length)
    const fits = phrase.every((word, index) => wordsMatch(word, heard[index] ?? ''))
    if (!fits) return []
    const exact = phrase.filter((word, index) => word === heard[index]).join('').length
    return [{ words: phrase.length, exact, explicit }]
  })
}

/** Endings change with the sentence: "magazynu" is "magazyn". */
export function wordsMatch(one: string, other: string): boolean {
  if (one === other) return true
  const shorter = Math.min(one.length, other.length)
  if (shorter < 4) return false
  const stem = Math.max(4, shorter - 2)
  return one.slice(0, stem) === other.slice(0, stem)
}

/** Positive when the first fits better. */
export function compareFindScores(one: FindScore, other: FindScore): number {
  return one.words - other.words || one.exact - other.exact || one.explicit - other.explicit
}

export function hitLabelKey(hit: FindHit): LabelKey {
  return hit.target.labelKey
}

export function openFindHit(router: Router, hit: FindHit) {
  return router.push(hit.target.to)
}
