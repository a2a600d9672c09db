import { defineStore } from 'pinia'
import { isNative } from '../api/device'
import { isAuthError, outcomeUnknown } from '../api/errors'
import { clearNativeToken, nativeTokenReady } from '../api/tokens'
import { afterFirstScreen } from '../boot/firstScreen'
import {
  browserLanguage,
  defaultCountry,
  defaultLanguage,
  normalizeLanguage,
} from '../i18n/languages'
import { fetchMe, postTileOrder, saveUiPrefs } from './calls'
import { isDemoMode } from './demo/demoSession'
import { listDeviceAccounts } from './deviceAccounts'
import { createLanguageChoice } from './languageChoice'
import type { DeviceAccount, Gender, MeReply, TileOrder, UiPrefs } from './records'
import { isVenueRole, type VenueRole } from './roles'
import {
  readStoredLanguages,
  readStoredSession,
  storeExtraRoles,
  storeText,
  storeUser,
  storeVenue,
} from './storedSession'
import { enterTraining } from './training'
import { setTrainingSession, trainingSession } from './trainingSession'

const signedOut = () => ({
  isLoggedIn: false,
  userId: null as string | null,
  activeVenueId: null as string | null,
  venueRole: null as VenueRole | null,
  extraRoles: [] as VenueRole[],
  tileOrder: {} as TileOrder,
  uiPrefs: {} as UiPrefs,
  isTrain: false,
  isDemo: false,
  isPlatformAdmin: false,
  isSupportConsultant: false,
  userEmail: null as string | null,
  userFirstName: null as string | null,
  userPhone: null as string | null,
  userGender: null as Gender | null,
  venueName: null as string | null,
  venueTimezone: null as string | null,
  venueOpen: true,
  venueMember: false,
  accounts: [] as DeviceAccount[],
})

const languageChoice = createLanguageChoice()

/** What the account has taken over though nobody said so. */
async function keptWithoutAnswer(failure: unknown) {
  return outcomeUnknown(failure) ? (await fetchMe().catch(() => undefined))?.user : undefined
}

/** Counts the calls that read the session, so that a late reply never brings back the past. */
let lastRead = 0
let appliedRead = 0

/** Who is signed in, where and as what; the language; and what the person arranged. */
export const useAuthStore = defineStore('auth', {
  state: () => ({
    ...signedOut(),
    language: 'en',
    country: '',
    deviceLang: '',
    contentLang: '',
  }),

  actions: {
    hasRole(role: VenueRole): boolean {
      return this.venueRole === role || this.extraRoles.includes(role)
    },

    /** Takes up the session that the device remembers; the server confirms it later. */
    initFromStorage() {
      if (isNative()) void nativeTokenReady()
      this.isTrain = trainingSession() !== null
      this.isDemo = isDemoMode()
      const { language, country, deviceLang, contentLang } = readStoredLanguages()
      this.language = normalizeLanguage(language) ?? defaultLanguage()
      this.country = (country || defaultCountry()).toUpperCase()
      this.deviceLang = deviceLang ? (normalizeLanguage(deviceLang) ?? '') : browserLanguage()
      this.contentLang = normalizeLanguage(contentLang) ?? ''
      storeText('language', this.language)
      if (this.country) storeText('country', this.country)
      if (this.deviceLang) storeText('deviceLang', this.deviceLang)
      Object.assign(this, readStoredSession())
    },

    setLoggedIn(userId: string) {
      this.sessionReplaced()
      this.userId = userId
      this.isLoggedIn = true
      storeUser(userId)
    },

    setActiveVenue(venueId: string | null, role: VenueRole | null) {
      if (venueId !== this.activeVenueId) this.setExtraRoles([])
      this.activeVenueId = venueId
      this.venueRole = role
      storeVenue(venueId, role)
    },

    setExtraRoles(roles: readonly string[]) {
      this.extraRoles = roles.filter(isVenueRole)
      storeExtraRoles(this.extraRoles)
    },

    /** Another person or session takes over: replies still on their way are not for them. */
    sessionReplaced() {
      appliedRead = ++lastRead
    },

    /**
     * Reads the session anew from the server and returns the active venue. Never fails: a session
     * that no longer holds is cleared, and without an answer everything stays as it was.
     */
    async hydrateActiveVenue(): Promise<string | null> {
      if (!this.isLoggedIn) return null
      const read = ++lastRead
      if (isNative()) await nativeTokenReady()
      const askedAt = Date.now()
      const wasTraining = trainingSession() !== null
      let me: MeReply
      try {
        me = await fetchMe()
      } catch (error) {
        // A newer call speaks for whoever is signed in by now.
        if (read === lastRead && isAuthError(error)) this.clearSession()
        return this.activeVenueId
      }
      if (read < appliedRead) return this.activeVenueId

      const trainee = !wasTraining && !me.activeVenueId && me.trainingVenues?.[0]
      if (trainee) {
        const entered = await enterTraining(trainee).catch(() => null)
        if (entered) {
          location.reload()
          return null
        }
        if (read < appliedRead) return this.activeVenueId
      }
      appliedRead = read
      this.takeOver(me)
      const language = languageChoice.reconcile(me.user.id, me.user.language, askedAt)
      if (language && language !== this.language) {
        this.language = language
        storeText('language', language)
      }
      // Nobody hands the device on before its first screen is there.
      void afterFirstScreen(() => this.refreshAccounts())
      return this.activeVenueId
    },

    takeOver(me: MeReply) {
      const { user } = me
      this.isTrain = trainingSession() !== null
      this.isDemo = me.isDemo === true
      this.setActiveVenue(me.activeVenueId ?? null, me.venueRole ?? null)
      this.setExtraRoles(me.extraRoles ?? [])
      // The platform's own people work in a browser, never from a venue's phone or tablet.
      this.isPlatformAdmin = !isNative() && user.isPlatformAdmin === true
      this.isSupportConsultant = !isNative() && user.isSupportConsultant === true
      this.userEmail = user.email ?? null
      this.userFirstName = user.firstName ?? null
      this.userPhone = user.phone ?? null
      this.userGender = user.gender ?? null
      this.venueName = me.venueName ?? null
      this.venueTimezone = me.venueTimezone ?? null
      this.venueOpen = me.venueOpen !== false
      this.venueMember = me.venueMember === true
      this.tileOrder = user.tileOrder ?? {}
      this.uiPrefs = user.uiPrefs ?? {}
      if (user.id) {
        this.userId = user.id
        storeUser(user.id)
      }
    },

    setLanguage(code: string) {
      this.language = code.toLowerCase()
      storeText('language', this.language)
      languageChoice.choose(this.isLoggedIn ? this.userId : null, this.language)
    },

    setContentLang(code: string) {
      this.contentLang = normalizeLanguage(code) ?? ''
      storeText('contentLang', this.contentLang)
    },

    async saveTileOrder(block: string, order: string[]) {
      const { userId, tileOrder: before } = this
      const { [block]: _, ...others } = before
      this.tileOrder = order.length ? { ...others, [block]: order } : others
      try {
        const { tileOrder } = await postTileOrder(block, order)
        if (tileOrder && userId === this.userId) this.tileOrder = tileOrder
      } catch (error) {
        const kept = await keptWithoutAnswer(error)
        if (userId !== this.userId) throw error
        this.tileOrder = kept?.tileOrder ?? before
        if ((this.tileOrder[block] ?? []).join() !== order.join()) throw error
      }
    },

    saveCollapsed(collapsed: string[]) {
      return this.changeUiPrefs({ ...this.uiPrefs, collapsed }, { collapsed })
    },

    saveStatsBasis(basis: 'net' | 'gross' | 'auto') {
      const { statsBasis: _, ...others } = this.uiPrefs
      const next = basis === 'auto' ? others : { ...others, statsBasis: basis }
      return this.changeUiPrefs(next, { statsBasis: basis })
    },

    async changeUiPrefs(next: UiPrefs, change: Parameters<typeof saveUiPrefs>[0]) {
      const { userId, uiPrefs: before } = this
      this.uiPrefs = next
      try {
        const { uiPrefs } = await saveUiPrefs(change)
        if (uiPrefs && userId === this.userId) this.uiPrefs = uiPrefs
      } catch (error) {
        const kept = await keptWithoutAnswer(error)
        if (userId !== this.userId) throw error
        this.uiPrefs = kept?.uiPrefs ?? before
        const chosen = ({ collapsed, statsBasis }: UiPrefs) => [collapsed, statsBasis].join()
        if (chosen(this.uiPrefs) !== chosen(next)) throw error
      }
    },

    /** Counts one use of a home tile. Only a statistic: a failure changes nothing. */
    async hitTile(key: string) {
      const { userId, uiPrefs } = this
      const count = uiPrefs.recent?.[key]?.[0] ?? 0
      const now = Math.floor(Date.now() / 1000)
      const recent = { ...uiPrefs.recent, [key]: [count + 1, now] as [number, number] }
      this.uiPrefs = { ...uiPrefs, recent }
      const reply = await saveUiPrefs({ hit: key }).catch(() => null)
      if (reply?.uiPrefs && userId === this.userId) this.uiPrefs = reply.uiPrefs
    },

    /** Without an answer the people on the device stay: nobody else could take over any more. */
    async refreshAccounts() {
      const read = lastRead
      const isAlone = this.isTrain || this.isDemo
      const reply = isAlone ? { accounts: [] } : await listDeviceAccounts().catch(() => null)
      if (reply && read >= appliedRead) this.accounts = reply.accounts
    },

    /** Signs out on this device. The languages stay: they belong to the device too. */
    clearSession() {
      this.sessionReplaced()
      languageChoice.forget()
      setTrainingSession(null)
      Object.assign(this, signedOut(), { isDemo: isDemoMode() })
      storeUser(null)
      storeVenue(null, null)
      storeExtraRoles([])
      void clearNativeToken()
    },
  },
})
