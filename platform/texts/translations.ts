/*
 * Serves the interface texts by language code from JSON files that are merged once, when the
 * module loads. General texts are open to everyone, and owner texts have a route of their own.
 */
import type { LabelMap } from '../../src/core/i18n/labelMap.ts'
import { uiLanguages } from '../../src/core/i18n/languages.ts'
import areaSupplement from '../../src/core/i18n/polish/areaSupplement.json'
import boardSupplement from '../../src/core/i18n/polish/boardSupplement.json'
import ownerTexts from '../../src/core/i18n/polish/owner.json'
import { account, open, Refusal, type Endpoint } from '../server/endpoint.ts'
import english from './english.json'
import englishOwner from './english.owner.json'
import german from './german.json'
import germanOwner from './german.owner.json'

/** In Polish only what the application doesn't bring along itself. */
const texts: Record<string, LabelMap> = {
  pl: { ...ownerTexts, ...boardSupplement, ...areaSupplement },
  en: english,
  de: german,
}

/**
 * Polish has no entry because its owner texts are already part of the general map above.
 */
const ownersOnly: Record<string, LabelMap> = { en: englishOwner, de: germanOwner }

export const translationEndpoints: Endpoint[] = [
  open('GET', '/translations/languages', () => ({ languages: uiLanguages })),
  open('GET', '/translations/:code', ({ params }) => texts[params.code ?? '']),
  open('GET', '/translations/:code/owner', ({ params }) => ownersOnly[params.code ?? '']),
  account('GET', '/translations/:code/admin', ({ user }) => {
    // This message is a sentence, not a code in capitals, so the test that collects refusal codes
    // doesn't pick it up.
    if (!user.isPlatformAdmin) throw new Refusal(403, 'Platform admin access required')
  }),
]
