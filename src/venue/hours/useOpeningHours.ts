/*
 * Holds the hours of the venue and its couriers as editable weeks and stores each whole, after
 * merging in what somebody else stored meanwhile. `load` must succeed once before `save` does
 * anything. `save` sets three weeks side by side, the one known from the server, the edited one
 * and the server's present one; when both weeks are settled it writes the venue's, then the
 * couriers'. The known weeks are the base of that comparison and of the count of unsaved days.
 */
import { computed, ref, shallowRef } from 'vue'
import { ownSaves } from '@/components/editing/ownSaves'
import { useEditConflict } from '@/components/editing/useEditConflict'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { weekdayNames } from '@/core/i18n/weekdays'
import type { VenueSettings } from '../records'
import { showSaved } from '../settings/showSaved'
import type { CourierHours, HoursException, OpeningHours } from './records'
import { useHoursStatus } from './useHoursStatus'
import { useWeeks } from './useWeeks'
import {
  badIntervals,
  canonicalWeek,
  dayText,
  flattenWeek,
  isSameWeek,
  weekOf,
  type DayHours,
  type Week,
} from './week'

/** The venue's hours while their owner edits them. Nothing is saved before all of them were read. */
export function useOpeningHours() {
  const labels = useLabels()
  const loading = ref(true)
  const loaded = ref(false)
  const { running: saving, error, run } = useTask()
  const weeks = useWeeks()
  const { venueWeek, courierWeek } = weeks
  const { status, refreshStatus } = useHoursStatus()
  const exceptions = shallowRef<HoursException[]>([])
  /** The rest of the venue's record, as it was read. */
  const venue = shallowRef<Partial<VenueSettings>>({})
  const hasCouriers = computed(() => !!venue.value.takeoutEnabled && !!venue.value.takeoutDelivery)
  // Kept as canonical text, so comparing strings is enough. No hours give "[]", which never equals
  // the '' of nothing sent.
  let savedCourierHours = canonicalWeek([])
  /** Sent without an answer: found on the server, neither is a colleague's change. */
  let sentCourierHours = ''
  const own = ownSaves<Record<string, DayHours>>()
  const conflict = useEditConflict()
  /** The venue's week before anybody here touched it. */
  const known = shallowRef(weekOf([]))
  /** The same of its couriers'. */
  const knownCourierWeek = shallowRef(known.value)

  function show(hours: OpeningHours) {
    own.forget()
    known.value = weekOf(hours.weekly)
    weeks.setVenueWeek(known.value)
    exceptions.value = hours.exceptions
  }

  // An empty list is shown as the venue's week, so that one must be set first. The known week is
  // read back from what is then on display.
  function showCouriers(weekly: CourierHours['weekly']) {
    weeks.showStoredCourierWeek(weekly)
    savedCourierHours = canonicalWeek(weekly)
    knownCourierWeek.value = courierWeek.value
  }

  /** What a colleague adds or deletes shows at once; the week stays as it is being edited. */
  let asked = 0
  async function refreshExceptions() {
    const number = ++asked
    const options = { silentBackground: true }
    const hours = await apiCall<OpeningHours>('/venue/hours', options).catch(() => undefined)
    // Answers can overtake each other: once request 2 is out, a late answer to request 1 is
    // dropped. A failed request leaves the list as it was.
    if (hours && loaded.value && number === asked) exceptions.value = hours.exceptions
  }
  onLive('hours.changed', refreshExceptions)

  async function load() {
    loading.value = true
    error.value = ''
    try {
      show(await apiCall<OpeningHours>('/venue/hours'))
      await refreshStatus()
      venue.value = await apiCall<VenueSettings>('/venue')
      // Computed from the venue's record, so that has to be read before this line.
      if (hasCouriers.value) {
        const { weekly } = await apiCall<CourierHours>('/venue/hours/courier')
        showCouriers(weekly)
      }
      // A first load that fails halfway leaves this false, and `save` does nothing even if the
      // venue's week is already on display.
      loaded.value = true
    } catch (failure) {
      error.value = errorText(labels, failure)
    } finally {
      loading.value = false
    }
  }

  const hasErrors = computed(() => {
    const edited = hasCouriers.value ? [venueWeek.value, courierWeek.value] : [venueWeek.value]
    return edited.flat().some((day) => badIntervals(day).length > 0)
  })

  const byDay = (week: Week): Record<string, DayHours> => Object.fromEntries(week.entries())

  /** A week goes out whole, and somebody else may have changed other days of it. Null to go on editing. */
  async function joinWeeks(before: Week, mine: Week, theirs: Week): Promise<Week | null> {
    const agreed = await conflict.resolve(
      {},
      byDay(before),
      byDay(mine),
      byDay(theirs),
      (day) => weekdayNames(labels)[Number(day)] ?? '',
      (_, hours) => dayText(hours as DayHours) || labels.HOURS_CLOSED_DAY,
    )
    // `Object.values` gives the keys "0" to "6" in ascending order, so Monday comes first again
    // however the days were merged.
    return agreed && Object.values(agreed)
  }

  async function agree(): Promise<boolean> {
    const { weekly } = await apiCall<OpeningHours>('/venue/hours')
    const theirs = weekOf(weekly)
    const before = byDay(known.value)
    own.recognize(before, byDay(theirs))
    const agreed = await joinWeeks(Object.values(before), venueWeek.value, theirs)
    if (!agreed) return false
    weeks.setVenueWeek(agreed)
    // If the edit changed Monday and the merge took over a colleague's Tuesday, only Monday still
    // counts as unsaved.
    known.value = theirs
    return true
  }

  // Couriers with the venue's own hours are stored as an empty list, so they go on following when
  // the venue's change.
  const courierHours = () =>
    isSameWeek(courierWeek.value, venueWeek.value) ? [] : flattenWeek(courierWeek.value)

  async function agreeOnCouriers(): Promise<boolean> {
    const { weekly } = await apiCall<CourierHours>('/venue/hours/courier')
    const theirs = canonicalWeek(weekly)
    if (theirs === sentCourierHours) savedCourierHours = theirs
    if (theirs === savedCourierHours) return true
    // The edited week, whether it was changed, and its base are taken before `showCouriers`
    // overwrites what they are read from.
    const mine = courierWeek.value
    const isChanged = canonicalWeek(courierHours()) !== savedCourierHours
    const before = knownCourierWeek.value
    showCouriers(weekly)
    if (!isChanged) return true
    const agreed = await joinWeeks(before, mine, knownCourierWeek.value)
    // `showCouriers` has replaced the edit on display, so without an agreement it is put back.
    weeks.setCourierWeek(agreed ?? mine)
    return !!agreed
  }

  /** How many days wait to be saved. */
  const unsaved = computed(() => {
    // Each day is compared as a small week of its own: another order, or an interval still lacking
    // a time, is no change.
    const changed = (week: Week, before: Week) =>
      week.filter((hours, day) => !isSameWeek([hours], [before[day] ?? []])).length
    const days = changed(venueWeek.value, known.value)
    // While the couriers follow the venue, one edited Monday counts as 2, because `setVenueWeek`
    // changes both weeks.
    return hasCouriers.value ? days + changed(courierWeek.value, knownCourierWeek.value) : days
  })

  async function save() {
    if (!loaded.value || saving.value) return
    if (hasErrors.value) {
      error.value = labels.HOURS_OVERLAP_ERROR
      return
    }
    await run(async () => {
      if (!(await agree())) return
      // Both weeks are settled before the first write, so giving up on either leaves the server
      // untouched.
      if (hasCouriers.value && !(await agreeOnCouriers())) return
      // Taken before `show` replaces the venue's week, with which the couriers' is compared.
      const courier = courierHours()
      const weekly = flattenWeek(venueWeek.value)
      // Noted ahead of the request, so that the next `agree` can recognize a week whose answer got
      // lost. Intervals lacking a time are left out, as they aren't sent.
      own.note(own.marksOf(byDay(weekOf(weekly))))
      show(await storeWeek(weekly))
      if (hasCouriers.value) await saveCourierHours(courier)
      await refreshStatus()
      showSaved(labels)
    })
  }

  /** Without an answer, the server's own hours tell whether it is done. */
  async function storeWeek(weekly: OpeningHours['weekly']): Promise<OpeningHours> {
    let now: OpeningHours | undefined
    const look = async () => (now = await apiCall<OpeningHours>('/venue/hours'))
    // Compared as canonical text, since another order or added seconds don't make other hours.
    const isMade = () => !!now && canonicalWeek(now.weekly) === canonicalWeek(weekly)
    const request = apiCall<OpeningHours>('/venue/hours', { method: 'PUT', body: { weekly } })
    return (await changeOrLook(request, look, isMade)) ?? look()
  }

  async function saveCourierHours(weekly: CourierHours['weekly']) {
    const hours = canonicalWeek(weekly)
    if (hours !== savedCourierHours) {
      // Stays set if the request throws; `agreeOnCouriers` then takes the same hours on the server
      // for this save.
      sentCourierHours = hours
      await apiCall('/venue/hours/courier', { method: 'PUT', body: { weekly } })
      savedCourierHours = hours
      sentCourierHours = ''
    }
    weeks.showWhatCouriersHave()
    knownCourierWeek.value = courierWeek.value
  }

  return {
    ...weeks,
    loading,
    loaded,
    saving,
    error,
    conflict,
    status,
    exceptions,
    venue,
    hasCouriers,
    hasErrors,
    unsaved,
    load,
    refreshStatus,
    save,
  }
}
