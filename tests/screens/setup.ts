import 'vuetify/styles/core'
import '@/styles/rows.css'
import { vi } from 'vitest'
import { loadPolishLabels } from '@/core/i18n/labels'
import { slowServerDown } from './slowServer'

// Every test file works in a world of its own, so that files can run side by side.
// The browser is the same, and remembers what was set on the device.
localStorage.clear()
sessionStorage.clear()
window.runtimeConfig = { apiBase: `/_s/${crypto.randomUUID()}` }
if (import.meta.env['VITE_SLOW_SERVER']) slowServerDown()
document.documentElement.lang = 'pl'
await loadPolishLabels()

// A busy machine takes its time.
const { waitFor } = vi
vi.waitFor = (callback, patience = 30_000) => waitFor(callback, patience)
