import { currentHelpSection } from './currentHelpSection'
import { helpContent, loadHelpContent } from './helpContent'
import { helpPanel, openHelp } from './helpPanel'
import { helpTopicForRoute } from './screenTopics'

export { loadHelpContent }

/** Opens the help on what the screen at this path shows at the moment. */
export async function openHelpForRoute(path: string) {
  if (openTopicOf(path)) return
  openHelp('')
  if (helpContent.value) return
  await loadHelpContent()
  // Somebody may have closed the help or chosen a topic by then.
  if (helpPanel.open && !helpPanel.slug) openTopicOf(path)
}

function openTopicOf(path: string): boolean {
  const topic = helpTopicForRoute(path)
  if (topic) openHelp(topic.slug, currentHelpSection(topic))
  return Boolean(topic)
}
