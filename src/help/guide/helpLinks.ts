import { runtimeConfig } from '@/core/config'
import { helpContent } from './helpContent'
import { editionOf, helpEdition } from './helpTopics'
import type { HelpPlace } from './records'

const helpLink = /^\/pl\/pomoc(?:-qesh)?\/([a-z\d-]+)\/?(?:#([a-z\d-]+))?$/

/** The place that a link within the help leads to; such links are the same in every language. */
export function parseHelpLink(link: string): HelpPlace | null {
  const [, slug, section = ''] = helpLink.exec(link) ?? []
  return slug ? { slug, section } : null
}

/** The folder of the help site that holds an edition. */
function helpSitePath(app: string): string {
  return app === 'guest' ? 'pomoc' : 'pomoc-qesh'
}

/** The public page of a topic. */
export function helpTopicWebUrl(slug: string, section = ''): string {
  const topic = helpContent.value?.topics.find((other) => other.slug === slug)
  const folder = webFolder(topic?.lang, topic && editionOf(topic))
  return `${folder}${slug}/${section && `#${section}`}`
}

/** The public table of contents. */
export function helpIndexWebUrl(): string {
  return webFolder()
}

function webFolder(language = helpContent.value?.lang ?? 'pl', app = helpEdition()): string {
  return `${runtimeConfig().helpBaseUrl}/${language}/${helpSitePath(app)}/`
}
