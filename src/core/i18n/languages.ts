import { shallowRef } from 'vue'
import { runtimeConfig } from '../config'

/** Every published two-letter language code. */
const iso6391Codes: ReadonlySet<string> = new Set(
  `aa ab ae af ak am an ar as av ay az ba be bg bi bm bn bo br bs ca ce ch co cr cs cu cv cy da de
  dv dz ee el en eo es et eu fa ff fi fj fo fr fy ga gd gl gn gu gv ha he hi ho hr ht hu hy hz ia id
  ie ig ii ik io is it iu ja jv ka kg ki kj kk kl km kn ko kr ks ku kv kw ky la lb lg li ln lo lt lu
  lv mg mh mi mk ml mn mr ms mt my na nb nd ne ng nl nn no nr nv ny oc oj om or os pa pi pl ps pt qu
  rm rn ro ru rw sa sc sd se sg si sk sl sm sn so sq sr ss st su sv sw ta te tg th ti tk tl tn to tr
  ts tt tw ty ug uk ur uz ve vi vo wa wo xh yi yo za zh zu`.split(/\s+/),
)

/** The languages in which the server has texts, until it sends its own list. */
export const uiLanguages = [
  'en',
  'pl',
  'de',
  'es',
  'fr',
  'it',
  'pt',
  'ru',
  'uk',
  'cs',
  'ro',
  'nl',
  'tr',
]

const supported = shallowRef<readonly string[]>(uiLanguages)

/** The two-letter code of any language tag; null when it names no language. */
export function normalizeLanguage(tag: string | null | undefined): string | null {
  const first = (tag ?? '').split(',')[0] ?? ''
  const code = first.trim().toLowerCase().split(/[-_;]/)[0] ?? ''
  return iso6391Codes.has(code) ? code : null
}

export function setSupportedLanguages(list: readonly string[]) {
  const codes = list.map(normalizeLanguage).filter((code) => code !== null)
  if (codes.length) supported.value = codes
}

export function supportedLanguages(): string[] {
  return [...supported.value]
}

export function isSupportedLanguage(code: string): boolean {
  return supported.value.includes(code.toLowerCase())
}

/** What the browser's owner prefers, most wanted first: "pl-PL", "en". */
export function browserTags(): readonly string[] {
  if (typeof navigator === 'undefined') return []
  return navigator.languages?.length ? navigator.languages : [navigator.language]
}

export function browserLanguage(): string {
  return browserTags().map(normalizeLanguage).find(Boolean) ?? ''
}

/** The language of a device on which nobody has chosen one. */
export function defaultLanguage(): string {
  const configured = runtimeConfig().languageCountry.slice(0, 2).toLowerCase()
  if (isSupportedLanguage(configured)) return configured
  const spoken = browserTags().map(normalizeLanguage)
  return spoken.find((code) => code !== null && isSupportedLanguage(code)) ?? 'en'
}

export function defaultCountry(): string {
  const configured = runtimeConfig().languageCountry
  for (const tag of configured ? [configured] : browserTags()) {
    const region = tag.split('-')[1] ?? ''
    if (/^[a-z]{2}$/i.test(region)) return region.toUpperCase()
  }
  return ''
}

/** What speakers of a language call it ("Deutsch"). */
export function languageName(code: string): string {
  const name = ownName(code)
  if (!name || name.toLowerCase() === code.toLowerCase()) return code.toUpperCase()
  const [first = '', ...rest] = name
  return first.toLocaleUpperCase(code) + rest.join('')
}

function ownName(code: string): string | undefined {
  try {
    return new Intl.DisplayNames([code], { type: 'language' }).of(code)
  } catch {
    return undefined
  }
}
