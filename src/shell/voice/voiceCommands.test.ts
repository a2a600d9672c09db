/*
 * Follows spoken sentences through the voice functions without a microphone or a screen: the name
 * at the beginning, the command or screen that matches, the verb that is dropped and the words
 * kept for feedback. Matching runs with the Polish labels and a fresh store for each test.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import { loadPolishLabels, useLabels } from '@/core/i18n/labels'
import {
  findHitRoute,
  hitLabelKey,
  matchVoiceCommand,
  type VoiceMatch,
} from '../find/catalogueSearch'
import { stripCommandVerb } from './commandVerbs'
import { commandRest } from './specialCommands'
import { stripWakeWord } from './wakeWord'

beforeAll(loadPolishLabels)
beforeEach(() => setActivePinia(createPinia()))

// Up to two wrong letters still pass for the name: "Marento" has two, "malenti" three. "Mo renta"
// counts as the name because the first two words are also tried as one.
test.each([
  ['Morenta, jaki mamy utarg', 'jaki mamy utarg'],
  ['Mo renta, jaki mamy utarg', 'jaki mamy utarg'],
  ['morendo otwórz magazyn', 'otwórz magazyn'],
  ['Marento?', ''],
  ['Морента, яка виручка', 'яка виручка'],
  ['malenti co dziś', null],
  ['pokaż magazyn', null],
])('after the name, "%s" asks %j', (said, question) => {
  expect(stripWakeWord(said)).toBe(question)
})

// The command wins in "pomoc zamówienia", though "zamówienia" alone is a screen. Several equal
// hits are a choice, written with "or".
test.each([
  ['pokaż magazyn', '/products'],
  ['gdzie jest lista zakupów', '/shopping'],
  ['menu', '/owner/menu'],
  ['zamówienia', '/desk'],
  ['pomoc zamówienia', 'help'],
  ['nie wiem', 'no'],
  ['да', 'yes'],
  ['geri', 'back'],
  ['Geri bildirim', 'feedback'],
  ['napiwki', '/owner/payments find=PARAMS_TIP_TITLE'],
  ['stawka VAT', '/owner/menu-bulk tab=vat&find=MBULK_TAB_VAT'],
  ['zdjęcia', 'PARAMS_PHOTOS_TITLE or MBULK_TAB_PHOTO'],
  ['e papier', 'DEV_TITLE or PARAMS_EPAPER_TITLE or RES_EPAPER_AHEAD'],
  ['pokaż', null],
  ['bla bla', null],
])('an owner who says "%s" gets %s', (said, answer) => {
  const match = matchVoiceCommand(said, 'owner', useLabels())
  expect(match && answerOf(match)).toBe(answer)
})

/**
 * Flattens the kinds of match into one text for the table; trim drops the space left by an empty
 * query.
 */
function answerOf(match: VoiceMatch): string {
  if (match.kind === 'special') return match.special
  if (match.kind === 'choose') return match.hits.map(hitLabelKey).join(' or ')
  const { path, query } = findHitRoute(match.hit)
  return `${path} ${new URLSearchParams(query as Record<string, string>)}`.trim()
}

// These texts are already in compared form, as stripCommandVerb expects. "pokaz mi" must win over
// "pokaz", or "mi" would be left.
test('only the longest verb goes, and only one', () => {
  expect(stripCommandVerb('pokaz mi magazyn')).toBe('magazyn')
  expect(stripCommandVerb('otworz pokaz magazyn')).toBe('pokaz magazyn')
})

test('feedback keeps the words as they were said', () => {
  expect(commandRest('Zgłoś uwagę: drukarka nie tnie papieru', 'feedback')).toBe(
    'drukarka nie tnie papieru',
  )
  expect(commandRest('Drukarka nie tnie', 'feedback')).toBe('')
})
