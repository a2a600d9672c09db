import { comparedPhrases, longestBeginning, phrasesIn, phrasesOf } from './phrases'

/** The words with which people begin a request: "pokaż magazyn". */
const navCommandVerbs = phrasesOf({
  pl: 'otwórz, pokaż, włącz, przejdź do, wejdź w, daj, chcę, załaduj, uruchom, wyświetl, zobacz, sprawdź, znajdź, szukaj, gdzie jest, gdzie są, ustaw, zmień, podaj, idź do, przełącz na, otwórz mi, pokaż mi, daj mi, chcę zobaczyć, przejdź na, idź na, wejdź do, wejdź na, przełącz, wyszukaj',
  en: 'open, show, show me, go to, switch to, load, run, display, find, search, where is, check, set, change, i want, give me, take me to, let me see',
  tr: 'aç, göster, git, geç, gör, bul, ara, nerede, kontrol et, değiştir, ayarla, getir, görmek istiyorum, bana göster',
  uk: 'відкрий, покажи, перейди до, перейди на, перейди, зайди в, увімкни, знайди, пошук, де, де знаходиться, перевір, зміни, налаштуй, хочу, хочу побачити, дай, дай мені, покажи мені, відкрий мені',
  ru: 'открой, покажи, перейди в, перейди на, перейди, зайди в, включи, найди, поиск, где, где находится, проверь, измени, настрой, хочу, хочу увидеть, дай, дай мне, покажи мне, открой мне',
})
const compared = comparedPhrases(navCommandVerbs)

/** What the help lists for people who read the application in this language. */
export function commandVerbsFor(language: string): string[] {
  return phrasesIn(navCommandVerbs, language)
}

/** A text in its compared form, without the verb with which it begins. */
export function stripCommandVerb(text: string): string {
  const verb = longestBeginning(text, compared)
  return verb ? text.slice(verb.length).trim() : text
}
