import type { VenueRole } from '../../src/core/session/roles.ts'
import english from './help/en.json'
import polish from './help/pl.json'

type HelpFile = typeof polish

interface HelpPlace {
  slug: string
  section: string
}

/** Other languages have no help yet, so the application has to make do with the Polish one. */
const files: Record<string, HelpFile> = { pl: polish, en: english }

/** Answers `GET /help/<language>.json` as the public help site does: to anybody, without envelope. */
export function helpSite(path: string): Response {
  const file = files[path.replace('/help/', '').replace('.json', '')]
  const headers = { 'Access-Control-Allow-Origin': '*' }
  return file ? Response.json(file, { headers }) : new Response(null, { status: 404, headers })
}

/** The places in the help that speak of most of the question's words, best first. */
export function searchHelp(question: string, language: string, role: VenueRole) {
  const words = fold(question).match(/[a-z\d]{3,}/g) ?? []
  const found = (files[language] ?? polish).topics
    .filter(({ roles }) => role === 'owner' || roles.includes(role))
    .flatMap(({ slug, search }) =>
      search.map(({ id, title, text }) => {
        const place: HelpPlace = { slug, section: id }
        const content = fold(`${title} ${text}`)
        // Polish words change their ends.
        const score = words.filter((word) => content.includes(word.slice(0, 5))).length
        return { place, text, score }
      }),
    )
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .slice(0, 3)
  return { places: found.map(({ place }) => place), short: found[0]?.text ?? '' }
}

function fold(text: string): string {
  return text.toLowerCase().replaceAll('ł', 'l').normalize('NFD').replaceAll(/\p{M}/gu, '')
}
