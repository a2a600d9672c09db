import 'vuetify/styles/core'
import { loadPolishLabels } from '@/core/i18n/labels'

// Every test file works in a world of its own, so that files can run side by side.
window.runtimeConfig = { apiBase: `/_s/${crypto.randomUUID()}` }
document.documentElement.lang = 'pl'
await loadPolishLabels()
