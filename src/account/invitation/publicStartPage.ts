import { runtimeConfig } from '@/core/config'

const words: Record<string, string> = {
  pl: 'wdrozenie',
  en: 'get-started',
  de: 'loslegen',
  es: 'empezar',
  fr: 'commencer',
  it: 'inizia',
  pt: 'comecar',
  nl: 'aan-de-slag',
  cs: 'zacit',
  ro: 'incepe',
  ru: 'nachat',
  uk: 'pochaty',
  tr: 'baslayin',
}

/**
 * The page of the public site on which a venue asks to join, in the reader's language where it can;
 * empty where the installation knows of no such site.
 */
export function publicStartPage(readerLanguage: string): string {
  const { siteUrl } = runtimeConfig()
  if (!siteUrl) return ''
  const asked = readerLanguage.slice(0, 2)
  const language = words[asked] ? asked : 'pl'
  return `${siteUrl}/${language}/${words[language]}/`
}
