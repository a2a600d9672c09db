import { helpContent } from './helpContent'
import { parseHelpLink } from './helpLinks'
import type { HelpTopic } from './records'

/** Less than this, and the person is still looking at the top of the screen. */
const scrolledFrom = 40
/** What shows only below the bars at the top counts as out of sight. */
const topBars = 64

/** The section about the part of the screen that the person has scrolled to; empty at its top. */
export function currentHelpSection(topic: HelpTopic): string {
  const places = placesExplainedBy(topic)
  const [first] = places
  const scroller = first && scrolledAround(first.element)
  if (!scroller || scroller.scrollTop < scrolledFrom) return ''

  const visible = places.filter(({ top, bottom }) => top < innerHeight && bottom > topBars)
  const toTheEnd = scroller.scrollHeight - scroller.clientHeight - scroller.scrollTop
  const lastVisible = visible.at(-1)
  if (toTheEnd <= 4 && lastVisible) return lastVisible.section
  const passed = places.findLast(({ top }) => top <= innerHeight * 0.45)
  return passed?.section || (visible[0]?.section ?? '')
}

function placesExplainedBy({ slug }: HelpTopic) {
  const links = helpContent.value?.find ?? {}
  // Pages on their way out, and the copies that animations make of pages, are inert.
  const elements = document.querySelectorAll<HTMLElement>('[data-find]:not([inert] *)')
  return [...elements].flatMap((element) => {
    const place = parseHelpLink(links[element.dataset.find ?? ''] ?? '')
    if (place?.slug !== slug) return []
    const { top, bottom } = element.getBoundingClientRect()
    return [{ element, section: place.section, top, bottom }]
  })
}

function scrolledAround(element: HTMLElement): Element | null {
  let around = element.parentElement
  while (around && around.scrollTop <= 0) around = around.parentElement
  return around ?? document.scrollingElement
}
