/*
 * Turns a path into a small HTML page with a list of topics or a single one, and gives undefined
 * for what it doesn't know, which helpSite answers with 404.
 */
import type { HelpTopic } from '../../src/help/guide/records.ts'
import { helpFiles } from './helpFiles.ts'

/**
 * The closing slash is required, as the relative links between the pages build on it: "menu/"
 * leads down and "../" back up.
 */
const address = /^\/([a-z]{2})\/pomoc-qesh\/(?:([a-z\d-]+)\/)?$/

/** The help for reading in a browser: "/pl/pomoc-qesh/" and, below it, a page for each topic. */
export function helpPage(path: string): string | undefined {
  const [, language = '', slug] = address.exec(path) ?? []
  const topics = helpFiles[language]?.topics
  if (!slug) return topics && page('morenta', topics.map(link).join(''))
  const topic = topics?.find((other) => other.slug === slug)
  return topic && page(topic.title, `<p>${topic.lead}</p>${topic.html}<p><a href="../">←</a></p>`)
}

function link({ slug, title }: HelpTopic): string {
  return `<p><a href="${slug}/">${title}</a></p>`
}

function page(title: string, content: string): string {
  return `<!doctype html>
<meta name="viewport" content="width=device-width" />
<title>${title}</title>
<body style="max-width: 40rem; margin: auto; padding: 1rem; font: 1.1rem/1.6 sans-serif">
  <h1>${title}</h1>
  ${content}
</body>`
}
