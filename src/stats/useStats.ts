import { computed, reactive, ref, shallowReactive, watch } from 'vue'
import { useRoute } from 'vue-router'
import { outcomeUnknown } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { oneSaveAtATime } from '@/components/editing/oneSaveAtATime'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { loadVenueChannels, venueChannels } from '@/core/session/channels'
import { isUntouched } from './opening/isUntouched'
import { basisNote, basisSource } from './priceBasis'
import type { PriceBasis } from './records'
import { openingTab, statsTabs, type StatsTab } from './statsTabs'
import { readReport, type ReportRange, type TabReport } from './tabReports'

/** A report together with what it is about, whatever is chosen by now. */
export type ShownReport = TabReport & { range: ReportRange }

/** The venue's figures: which of them are shown, for how many days, and with or without VAT. */
export function useStats() {
  const labels = useLabels()
  const auth = useAuthStore()
  const route = useRoute()

  const isOwner = computed(() => auth.venueRole === 'owner')
  const askedTab = () => String(route.query.view ?? '')
  const tab = ref(openingTab(askedTab(), isOwner.value))
  const days = ref(isOwner.value ? 30 : 7)
  const basis = ref(auth.uiPrefs.statsBasis)

  const reports = shallowReactive(new Map<StatsTab, ShownReport>())
  const loading = ref(true)
  const error = ref('')
  const shown = computed(() => reports.get(tab.value))
  /** Before the first guest there are no amounts to choose a basis for, nor a table to take along. */
  const isWaiting = computed(() => !auth.venueOpen && !!shown.value && isUntouched(shown.value))
  const source = computed(() => (isWaiting.value ? undefined : basisSource(shown.value)))

  const { save: saveBasis, settled: basisSettled } = oneSaveAtATime(async () => {
    if (basis.value) await auth.saveStatsBasis(basis.value)
  })

  let asked = 0
  const newestOf = new Map<StatsTab, number>()

  /** Until the next load ends, no figure stands under a heading that isn't its own. */
  function beginLoad(): number {
    loading.value = true
    error.value = ''
    return ++asked
  }

  /** `refusal` is why something else failed, which stays to be read. */
  async function load(refusal = '') {
    const number = beginLoad()
    error.value = refusal
    const about = tab.value
    const range = { days: days.value, basis: basis.value }
    try {
      // What is given away goes by the basis that is stored.
      if (about === 'control') await basisSettled()
      const report = await readReport(about, range)
      if (number < (newestOf.get(about) ?? 0)) return
      newestOf.set(about, number)
      reports.set(about, { ...report, range })
    } catch (failure) {
      if (number !== asked) return
      error.value = refusal || errorText(labels, failure)
      // The figures of before are shown again, and so is how many days they are about.
      days.value = shown.value?.range.days ?? days.value
    } finally {
      if (number === asked) loading.value = false
    }
  }

  function showTab(next: StatsTab) {
    if (next === tab.value) return
    tab.value = next
    // Of a single day there is nothing but sales to tell.
    if (next !== 'sales' && days.value === 1) days.value = 7
    void load()
  }

  watch(askedTab, (view) => view && showTab(openingTab(view, isOwner.value)))

  function showDays(next: number) {
    if (next === days.value) return
    days.value = next
    void load()
  }

  let choices = 0
  let saving = 0

  /** Stored first: a basis that is refused is never read. */
  async function chooseBasis(next: PriceBasis) {
    const choice = ++choices
    basis.value = next
    beginLoad()
    saving++
    const refusal = await saveBasis().then(
      () => '',
      async (failure: unknown) => {
        // Without an answer, it may be stored all the same.
        if (outcomeUnknown(failure)) await auth.hydrateActiveVenue()
        return auth.uiPrefs.statsBasis === next ? '' : errorText(labels, failure)
      },
    )
    saving--
    // Whoever has chosen again meanwhile waits for that.
    if (choice !== choices) return
    if (refusal) basis.value = auth.uiPrefs.statsBasis
    await load(refusal)
  }

  // Chosen on another device.
  watch(
    () => auth.uiPrefs.statsBasis,
    (stored) => {
      if (saving || stored === basis.value) return
      basis.value = stored
      void load()
    },
  )

  const shownBasis = computed(() => {
    const ofReport = source.value?.priceBasis ?? 'gross'
    const isOutdated = !loading.value && shown.value?.range.basis !== basis.value
    return isOutdated ? ofReport : (basis.value ?? ofReport)
  })

  void loadVenueChannels()
  void load()

  return reactive({
    tab: computed({ get: () => tab.value, set: showTab }),
    days: computed({ get: () => days.value, set: showDays }),
    basis: computed({ get: () => shownBasis.value, set: (next) => void chooseBasis(next) }),
    tabs: computed(() =>
      statsTabs.filter(
        ({ id, forOwners }) =>
          (isOwner.value || !forOwners) && (id !== 'buffet' || venueChannels.value.buffetEnabled),
      ),
    ),
    isOwner,
    loading,
    error,
    shown,
    isWaiting,
    source,
    note: computed(() => basisNote(labels, source.value)),
    load,
  })
}
