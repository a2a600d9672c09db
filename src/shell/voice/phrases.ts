import { normalizeSearchText } from '../find/searchText'

/** The languages whose phrases are known; people with another one speak English. */
export type SpokenLanguage = 'pl' | 'en' | 'tr' | 'uk' | 'ru'

/** What people say, by language. */
export type Phrases = Record<SpokenLanguage, string[]>

/** Takes the phrases of each language as one text, separated by commas. */
export function phrasesOf(texts: Record<SpokenLanguage, string>): Phrases {
  const { pl, en, tr, uk, ru } = texts
  const split = (text: string) => text.split(', ')
  return { pl: split(pl), en: split(en), tr: split(tr), uk: split(uk), ru: split(ru) }
}

export function phrasesIn(phrases: Phrases, language: string): string[] {
  return phrases[language as SpokenLanguage] ?? phrases.en
}

/** Whatever language the application is in, people mix them: all phrases as they are compared. */
export function comparedPhrases(phrases: Phrases): string[] {
  return Object.values(phrases).flat().map(normalizeSearchText)
}

/** The longest phrase with which a compared text begins. */
export function longestBeginning(text: string, phrases: string[]): string | undefined {
  return phrases
    .filter((phrase) => text === phrase || text.startsWith(`${phrase} `))
    .reduce<string | undefined>(
      (longest, phrase) => (phrase.length > (longest?.length ?? 0) ? phrase : longest),
      undefined,
    )
}
