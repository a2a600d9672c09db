import { reactive } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'
import { currentHelpSection } from './currentHelpSection'
import { helpContent, loadHelpContent } from './helpContent'
import { helpTopicForRoute } from './screenTopics'

/** What the help shows. Any screen opens it by the functions below. */
export const helpPanel = reactive({
  open: false,
  /** The topic; empty for the table of contents. */
  slug: '',
  /** The section of the topic; empty for its top. */
  section: '',
})

onSessionReset(() => {
  helpPanel.open = false
})

export function openHelp(slug: string, section = '') {
  Object.assign(helpPanel, { open: true, slug, section })
}

function openHelpIndex() {
  openHelp('')
}

/** Opens the help on what the screen at this path shows at the moment. */
export async function openHelpForRoute(path: string) {
  if (openTopicOf(path)) return
  openHelpIndex()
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
