/*
 * Holds one map of texts per language code and shows the one for the session's language, or
 * English, or nothing at all. The server's texts are the base; the owner's and the admin's are
 * merged over them under the same keys. The owner's are also kept aside, because a fetched map
 * replaces the whole one and needs them laid over it again. Copies in the database fill the same
 * maps before the server answers, and a failed request leaves the maps as they are.
 */
import { defineStore } from 'pinia'
import { computed, ref, shallowRef } from 'vue'
import { apiCall } from '../api/client'
import { openAppDb } from '../api/database'
import { useAuthStore } from '../session/auth'
import type { LabelMap } from './labelMap'
import { normalizeLanguage, setSupportedLanguages } from './languages'

/** The server's texts of each language. Maps are replaced whole, so readers see a consistent one. */
export const useTranslationsStore = defineStore('translations', () => {
  const maps = shallowRef<Record<string, LabelMap>>({})
  const ownerFallback = shallowRef<LabelMap>({})
  /** Counts the server's maps: each new one comes without the owner's texts merged in before. */
  const loads = ref(0)
  const ownerLoadedFor = ref<string | null>(null)
  const adminLoadedFor = ref<string | null>(null)
  // What was merged in per language, so that clearAdmin knows which keys to take out again.
  const adminOverlays = new Map<string, LabelMap>()
  /** Laid over each new map at once: an owner's screens would turn Polish until they are read again. */
  const ownerTexts = new Map<string, LabelMap>()
  const loading = new Map<string, Promise<void>>()

  const auth = useAuthStore()
  const t = computed<LabelMap>(
    () => maps.value[auth.language.toLowerCase()] ?? maps.value['en'] ?? {},
  )

  function setMap(code: string, map: LabelMap) {
    // A shallowRef only notices a new value, so a key set inside the old object would redraw
    // nothing.
    maps.value = { ...maps.value, [code]: map }
  }

  function overlay(code: string, texts: LabelMap) {
    setMap(code, { ...maps.value[code], ...texts })
  }

  /** Fetches the texts of a language; calls made while it runs share it. Never fails. */
  function load(language: string): Promise<void> {
    const code = normalizeLanguage(language)
    if (!code) return Promise.resolve()
    // The entry goes when the fetch ends, so a later call asks the server anew. That callback runs
    // after the line below at the earliest, and so can't delete too soon.
    const running = loading.get(code) ?? fetchTexts(code).finally(() => loading.delete(code))
    loading.set(code, running)
    return running
  }

  async function fetchTexts(code: string) {
    const texts = await fetchQuietly<LabelMap>(`/translations/${code}`)
    if (texts) {
      setMap(code, { ...texts, ...ownerTexts.get(code) })
      loads.value++
      // Stored without the owner's texts, which have an entry of their own.
      await cache(cacheKey(code), texts)
    }
    const reply = await fetchQuietly<{ languages?: string[] }>('/translations/languages')
    setSupportedLanguages(reply?.languages ?? [])
  }

  /** Shows the texts of the last visit until the server has answered. */
  async function loadFromCache(language: string) {
    const code = normalizeLanguage(language)
    if (!code) return
    const [texts, owners] = await Promise.all([cached(cacheKey(code)), cached(ownerKey(code))])
    if (owners) ownerTexts.set(code, owners)
    // An empty map is passed over: t would take it as present and no longer fall back to English.
    if (texts && Object.keys(texts).length) setMap(code, { ...texts, ...owners })
  }

  async function loadOwner(language: string) {
    const code = normalizeLanguage(language)
    const texts = code && (await fetchQuietly<LabelMap>(`/translations/${code}/owner`))
    if (!texts) return
    // Remembered as well as merged, so that a load that ends later keeps them.
    ownerTexts.set(code, texts)
    overlay(code, texts)
    ownerLoadedFor.value = code
    await cache(ownerKey(code), texts)
  }

  function registerOwnerFallback(texts: LabelMap) {
    ownerFallback.value = { ...ownerFallback.value, ...texts }
  }

  async function loadAdmin(language: string) {
    const texts = await fetchQuietly<LabelMap>(`/translations/${language.toLowerCase()}/admin`)
    if (texts) mergeAdmin(language, texts)
  }

  function mergeAdmin(language: string, texts: LabelMap) {
    const code = normalizeLanguage(language)
    if (!code) return
    adminOverlays.set(code, texts)
    overlay(code, texts)
    adminLoadedFor.value = code
  }

  function clearAdmin() {
    for (const [code, texts] of adminOverlays) {
      // Taken out by key: a map with a and b, under an overlay with b, keeps only a.
      const kept = Object.entries(maps.value[code] ?? {}).filter(([key]) => !(key in texts))
      setMap(code, Object.fromEntries(kept))
    }
    adminOverlays.clear()
    adminLoadedFor.value = null
  }

  function clearAll() {
    maps.value = {}
    ownerTexts.clear()
    adminOverlays.clear()
    adminLoadedFor.value = null
  }

  return {
    maps,
    t,
    ownerFallback,
    loads,
    ownerLoadedFor,
    adminLoadedFor,
    load,
    loadFromCache,
    loadOwner,
    registerOwnerFallback,
    loadAdmin,
    mergeAdmin,
    clearAdmin,
    clearAll,
  }
})

function fetchQuietly<Data>(path: string): Promise<Data | undefined> {
  return quietly(apiCall<Data>(path, { silentBackground: true }))
}

function cacheKey(code: string) {
  return `lang:${code}`
}

function ownerKey(code: string) {
  return `${cacheKey(code)}:owner`
}

function cached(key: string): Promise<LabelMap | undefined> {
  return quietly(openAppDb().then((db) => db.get('translations', key)))
}

async function cache(key: string, texts: LabelMap) {
  await quietly(openAppDb().then((db) => db.put('translations', texts, key)))
}

/** Texts are never worth an error message: those in use stay. */
async function quietly<Value>(work: Promise<Value>): Promise<Value | undefined> {
  try {
    // Without the await a rejection would pass by the catch and reach the caller.
    return await work
  } catch {
    return undefined
  }
}
