import { mdiTarget } from '@mdi/js'
import DOMPurify from 'dompurify'
import { runtimeConfig } from '@/core/config'
import { helpTopicBySlug } from './helpTopics'
import type { HelpTopic } from './records'
import { canShowInApp } from './showInApp'

const helpSiteSource = /(?<=\ssrc=")(?=\/)/g
const linkToTopic = /<a href="\/pl\/pomoc(?:-qesh)?\/([a-z\d-]+)\/[^"]*">(.*?)<\/a>/gs

/** The topic's body with images from the help site, and without links to what isn't for the reader. */
function helpTopicHtml({ html }: HelpTopic): string {
  return html
    .replaceAll(helpSiteSource, () => runtimeConfig().helpBaseUrl)
    .replaceAll(linkToTopic, (link: string, slug: string, words: string) =>
      helpTopicBySlug(slug) ? link : words,
    )
}

/**
 * The topic's body as it may stand on the page. The help site is not ours to trust: nothing in it
 * runs, asks for entries or covers the application.
 */
export function topicMarkup(topic: HelpTopic, showInAppLabel: string): string {
  const body = document.createElement('template')
  body.innerHTML = DOMPurify.sanitize(helpTopicHtml(topic), {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'textarea', 'select', 'button'],
    FORBID_ATTR: ['style'],
  })
  for (const place of body.content.querySelectorAll<HTMLElement>('[data-help-go]')) {
    place.hidden = !canShowInApp(topic.screen, place.dataset.helpGo)
    place.replaceChildren(showInAppButton(showInAppLabel))
  }
  return body.innerHTML
}

function showInAppButton(label: string): HTMLButtonElement {
  const button = document.createElement('button')
  button.type = 'button'
  button.innerHTML = `<svg viewBox="0 0 24 24" aria-hidden="true"><path d="${mdiTarget}" /></svg>`
  button.append(` ${label}`)
  return button
}
