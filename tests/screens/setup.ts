import 'vuetify/styles/core'
import '@/styles/rows.css'
import { beforeEach, vi } from 'vitest'
import { loadPolishLabels } from '@/core/i18n/labels'

// Every test file works in a world of its own, so that files can run side by side.
function enterNewWorld() {
  window.runtimeConfig = { apiBase: `/_s/${crypto.randomUUID()}` }
}
enterNewWorld()
// What a first attempt left behind would fail the second one.
beforeEach(({ task }) => {
  if (task.result?.retryCount) enterNewWorld()
})
document.documentElement.lang = 'pl'
await loadPolishLabels()

// A busy machine takes its time.
const { waitFor } = vi
vi.waitFor = (callback, patience = 30_000) => waitFor(callback, patience)
