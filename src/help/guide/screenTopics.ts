import { helpContent } from './helpContent'
import { editionOf, helpEdition, isHelpTopicReadable } from './helpTopics'
import type { HelpTopic } from './records'

/** Whether a path is one that a pattern such as "/owner/*" means; "*" alone means any. */
export function matchesScreenPattern(pattern: string, path: string): boolean {
  if (pattern === '*') return true
  const wanted = segments(pattern)
  const actual = segments(path)
  return (
    wanted.length === actual.length &&
    wanted.every((segment, place) => segment === '*' || segment === actual[place])
  )
}

function segments(route: string): string[] {
  const [path = ''] = route.split('?')
  return (path.replace(/\/$/, '') || '/').split('/')
}

function patternsOf({ screen, screens }: HelpTopic): string[] {
  return screens ?? (screen ? [screen] : [])
}

export function isTopicOfScreen(topic: HelpTopic, path: string): boolean {
  return patternsOf(topic).some((pattern) => matchesScreenPattern(pattern, path))
}

/** About the work as a whole, and not about one screen. */
export function isGeneralHelpTopic(topic: HelpTopic): boolean {
  return patternsOf(topic).includes('*')
}

/** The topic that explains the screen at this path best. */
export function helpTopicForRoute(path: string): HelpTopic | undefined {
  return helpContent.value?.topics
    .filter(
      (topic) =>
        editionOf(topic) === helpEdition() &&
        isHelpTopicReadable(topic) &&
        !isGeneralHelpTopic(topic) &&
        isTopicOfScreen(topic, path),
    )
    .sort((a, b) => (a.order ?? 99) - (b.order ?? 99))[0]
}
