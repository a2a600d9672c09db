import type { LocationQueryRaw, Router } from 'vue-router'
import { labelText, type LabelKey, type Labels } from '@/core/i18n/labels'
import type { VenueRole } from '@/core/session/roles'
import type { NavEntry } from './navCatalogue'
import { navEntriesForRole } from './screenCatalogue'
import { normalizeSearchText } from './searchText'
import { stripCommandVerb } from '../voice/commandVerbs'
import { specialCommandOf, type CommandKind } from '../voice/specialCommands'
import { bestScore, compareFindScores, spokenScores, typedScores } from './findScore'
import type { FindScore, PhraseScores } from './findScore'
import type { SettingsEntry } from './settingsCatalogue'
import { settingsEntriesForRole } from './settingsForRole'

/** A screen, or a single setting on one, that answers what was typed or said. */
export type FindHit = { score: FindScore } & (
  { kind: 'screen'; target: NavEntry } | { kind: 'function'; entry: SettingsEntry }
)

export type VoiceMatch =
  | { kind: 'special'; special: CommandKind }
  | { kind: 'go'; hit: FindHit }
  /** Several places fit equally well. */
  | { kind: 'choose'; hits: FindHit[] }

type Role = VenueRole | null | undefined

/** The places that fit a text that is still being typed, best first. */
export function searchNavCatalogue(text: string, role: Role, labels: Labels, limit = 8): FindHit[] {
  const typed = stripCommandVerb(normalizeSearchText(text))
    .split(' ')
    .filter((word) => word.length > 1)
  return typed.length ? rank(typedScores(typed), role, labels).slice(0, limit) : []
}

/** What a heard sentence asks for. */
export function matchVoiceCommand(text: string, role: Role, labels: Labels): VoiceMatch | null {
  const sentence = normalizeSearchText(text)
  const special = specialCommandOf(sentence)
  if (special) return { kind: 'special', special }
  if (!stripCommandVerb(sentence)) return null

  const ranked = rank(spokenScores(sentence.split(' ')), role, labels)
  const [first] = ranked
  if (!first) return null
  const equal = ranked.filter(({ score }) => compareFindScores(score, first.score) === 0)
  const isPlain = equal.length === 1 || equal.every(({ kind }) => kind === 'screen')
  return isPlain ? { kind: 'go', hit: first } : { kind: 'choose', hits: equal.slice(0, 4) }
}

/** Screens before settings, and each catalogue in its own order, wherever two fit equally well. */
function rank(scores: PhraseScores, role: Role, labels: Labels): FindHit[] {
  const scoreOf = (title: LabelKey, words: readonly string[]) =>
    bestScore(phrasesOf(title, words, labels), words, scores)
  const screens = navEntriesForRole(role).map((target) => ({
    kind: 'screen' as const,
    target,
    score: scoreOf(target.labelKey, target.words),
  }))
  const functions = settingsEntriesForRole(role).map((entry) => ({
    kind: 'function' as const,
    entry,
    score: scoreOf(entry.key, entry.words),
  }))
  return [...screens, ...functions]
    .filter((hit): hit is FindHit => hit.score !== null)
    .sort((one, other) => compareFindScores(other.score, one.score))
}

/** What people may call a place: its title, then its other names. */
function phrasesOf(title: LabelKey, words: readonly string[], labels: Labels): string[] {
  const phrase = normalizeSearchText(labelText(labels, title))
  return phrase.length < 3 || words.includes(phrase) ? [...words] : [phrase, ...words]
}

export function navEntryPhrases({ labelKey, words }: NavEntry, labels: Labels): string[] {
  return phrasesOf(labelKey, words, labels)
}

export function hitLabelKey(hit: FindHit): LabelKey {
  return hit.kind === 'screen' ? hit.target.labelKey : hit.entry.key
}

/** Where a hit leads; a page that is opened with `find` brings that setting into view. */
export function findHitRoute(hit: FindHit): { path: string; query: LocationQueryRaw } {
  const [path = '', query = ''] = (hit.kind === 'screen' ? hit.target.to : hit.entry.to).split('?')
  const find = hit.kind === 'screen' ? {} : { find: hit.entry.key }
  return { path, query: { ...Object.fromEntries(new URLSearchParams(query)), ...find } }
}

export function openFindHit(router: Router, hit: FindHit) {
  return router.push(findHitRoute(hit))
}
