import { ref, shallowRef } from 'vue'
import { runtimeConfig } from '@/core/config'
import type { HelpContent } from './records'

const freshFor = 30 * 60_000
/** A help site that never answers must not keep people from the help they already have. */
const patience = 10_000

export const helpContent = shallowRef<HelpContent | null>(null)
/** True while there is nothing to read because of it. */
export const helpLoadFailed = ref(false)

let running: Promise<HelpContent | null> | undefined
let loadedAt = 0

/** The language in which the page speaks. */
export function helpLanguage(): string {
  return document.documentElement.lang.slice(0, 2).toLowerCase() || 'pl'
}

/** Brings the help up to date. Never fails: what was loaded before stays. */
export function loadHelpContent(force = false): Promise<HelpContent | null> {
  if (running) return running
  const isFresh = helpContent.value?.lang === helpLanguage() && Date.now() - loadedAt < freshFor
  if (isFresh && !force) return Promise.resolve(helpContent.value)
  running = load().finally(() => (running = undefined))
  return running
}

async function load(): Promise<HelpContent | null> {
  try {
    helpContent.value = await fetchHelp(helpLanguage())
    loadedAt = Date.now()
    helpLoadFailed.value = false
  } catch {
    helpLoadFailed.value = !helpContent.value
  }
  return helpContent.value
}

/** Most languages have no help of their own yet: their speakers get the Polish one. */
async function fetchHelp(language: string): Promise<HelpContent> {
  const reply = await fetch(`${runtimeConfig().helpBaseUrl}/help/${language}.json`, {
    cache: 'no-cache',
    credentials: 'omit',
    signal: AbortSignal.timeout(patience),
  })
  if (reply.ok) return reply.json()
  if (language !== 'pl') return fetchHelp('pl')
  throw new Error(`The help site answers ${reply.status}`)
}
