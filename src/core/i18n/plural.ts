import { useAuthStore } from '../session/auth'
import { numberFormat } from './formatters'

/** Plural categories in the order in which a label's forms stand, and what other categories take. */
const threeForms = {
  pl: { categories: ['one', 'few', 'many'], other: 2 },
  ru: { categories: ['one', 'few', 'many'], other: 1 },
  uk: { categories: ['one', 'few', 'many'], other: 1 },
  cs: { categories: ['one', 'few', 'other'], other: 1 },
  ro: { categories: ['one', 'few', 'other'], other: 2 },
}
const twoForms = { categories: ['one', 'other'], other: 1 }
const formsByLanguage = new Map<string, typeof twoForms>(Object.entries(threeForms))

const block = /\{(\w+)\|([^{}]*)\}/g
const rules = new Map<string, Intl.PluralRules>()

/** The language whose plural forms the labels follow. */
function labelLanguage(): string {
  try {
    return useAuthStore().language.toLowerCase() || 'pl'
  } catch {
    return 'pl'
  }
}

/**
 * Puts numbers into a label: first the plural blocks, `{n|# danie|# dania|# dań}`, then the plain
 * places, `{n}` and `%n`.
 */
export function formatPlural(
  template: string,
  values: Record<string, number | string>,
  language = labelLanguage(),
): string {
  const numbers = new Map(Object.entries(values).map(([name, value]) => [name, asNumber(value)]))
  const withForms = template.replace(block, (whole, name: string, forms: string) => {
    const number = numbers.get(name)
    if (number === undefined) return whole
    const form = formOf(forms, number, language)
    const text = numberText(number, language)
    // At the end of a line, a number takes its noun along.
    const counted = form.includes('#') ? form : `# ${form}`.trim()
    return counted.replaceAll('# ', `${text}\u00a0`).replaceAll('#', text)
  })
  return [...numbers].reduce((text, [name, number]) => {
    const place = new RegExp(`\\{${name}\\}|%${name}(?![A-Za-z])`, 'g')
    return text.replace(place, () => numberText(number, language))
  }, withForms)
}

/** The word alone, in the form for this number: "porcji" for 5. */
export function pluralWord(
  template: string,
  number: number | string,
  language = labelLanguage(),
): string {
  const forms = [...template.matchAll(block)][0]?.[2]
  if (forms === undefined) return template
  return formOf(forms, asNumber(number), language).replaceAll('#', '').trim()
}

function formOf(list: string, number: number, language: string): string {
  const forms = list.split('|')
  return forms[Math.min(pluralFormIndex(number, language), forms.length - 1)] ?? ''
}

export function pluralFormIndex(number: number, language: string): number {
  const { categories, other } = formsByLanguage.get(language) ?? twoForms
  const index = categories.indexOf(rulesOf(language).select(Math.abs(number)))
  return index < 0 ? other : index
}

function rulesOf(language: string): Intl.PluralRules {
  let found = rules.get(language)
  if (!found) {
    const known = isKnown(language)
    found = new Intl.PluralRules(known ? language : 'en')
    rules.set(language, found)
  }
  return found
}

function isKnown(language: string): boolean {
  try {
    return Intl.PluralRules.supportedLocalesOf(language).length > 0
  } catch {
    return false
  }
}

function asNumber(value: number | string): number {
  const number = Number(value)
  return Number.isFinite(number) ? number : 0
}

/** Whole numbers are written plainly, as in "1234 porcje"; others as the language writes them. */
function numberText(number: number, language: string): string {
  if (Number.isInteger(number)) return String(number)
  return numberFormat(isKnown(language) ? language : 'en', {
    maximumFractionDigits: 2,
  }).format(number)
}
