import { reactive } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'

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
