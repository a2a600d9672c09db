import { foldLetters } from '../../src/core/i18n/foldLetters.ts'
import type { VenueRole } from '../../src/core/session/roles.ts'
import { helpFiles } from './helpFiles.ts'
import { helpPage } from './helpPage.ts'

/** Answers as the public help site does: to anybody, without envelope. */
export function helpSite(path: string): Response {
  const headers = { 'Access-Control-Allow-Origin': '*' }
  const file = helpFiles[path.replace('/help/', '').replace('.json', '')]
  if (file) return Response.json(file, { headers })
  const page = helpPage(path)
  if (!page) return new Response(null, { status: 404, headers })
  return new Response(page, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })
}

/** The places in the help that speak of most of the question's words, best first. */
export function searchHelp(question: string, language: string, role: VenueRole) {
  const words = foldLetters(question).match(/[a-z\d]{3,}/g) ?? []
  const found = (helpFiles[language] ?? helpFiles.pl)?.topics
    .filter(({ roles = [] }) => role === 'owner' || roles.includes(role))
    .flatMap(({ slug, search }) =>
      search.map(({ id, title, text }) => {
        const place = { slug, section: id }
        const content = foldLetters(`${title} ${text}`)
        // Polish words change their ends.
        const score = words.filter((word) => content.includes(word.slice(0, 5))).length
        return { place, text, score }
      }),
    )
    .filter(({ score }) => score > 0)
    .sort((a, b) => b.score - a.score)
    .slice(0, 3)
  return { places: found?.map(({ place }) => place) ?? [], short: found?.[0]?.text ?? '' }
}
