import { computed, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import { isAlike, keepUnchanged } from '../keepUnchanged'
import type { LiveEventType } from '../live/events'
import { onLive } from '../live/onLive'
import { repeatEvery } from '../repeatEvery'
import { onEachSession } from '../session/onEachSession'
import { onSessionReset } from '../session/sessionReset'
import { outcomeUnknown } from './errors'
import { useBoardFailure, type BoardFailure } from './useBoardFailure'

interface LiveAnswerOptions<Choice, Detail> {
  /** The events after which it is asked for anew; `reconnected` is always one of them. */
  follows?: readonly LiveEventType[]
  /** True for an event that says nothing new here, such as one of this device's own changes. */
  ignores?: (detail: Detail) => boolean
  /** Collects a burst of events (ms). */
  debounce?: number
  /** Also asks again and again (ms), for what no event tells. */
  every?: number
  /** True while nothing can happen any more to what is chosen, such as a day that is over. */
  settled?: () => boolean
  /** The day, filter or person that the answer is about. */
  chosen?: Ref<Choice>
  /** For a screen that says in one place why any of its answers failed. */
  failing?: BoardFailure
}

/**
 * What the server says about something, current while the component is there.
 *
 * Only the newest answer counts, and only for what is chosen now and for whoever works here now. A
 * choice that couldn't be read is taken back, so that nothing stands under a wrong name. Records that
 * didn't change stay the same ones.
 */
export function useLiveAnswer<Answer, Choice = undefined, Detail = unknown>(
  ask: (chosen: Choice) => Promise<Answer>,
  options: LiveAnswerOptions<Choice, Detail> = {},
) {
  const { follows = [], ignores, debounce, every, failing = useBoardFailure() } = options
  // Without a choice, everything is about the same.
  const chosen = options.chosen ?? (ref() as Ref<Choice>)
  const latest = shallowRef<{ about: Choice; answer: Answer }>()
  const loading = ref(false)
  const hasFailed = ref(false)
  let asked = 0
  let shown = 0
  let waitedFor = 0

  const isChosen = (about: Choice) => isAlike(about, chosen.value)

  /** False when the answer is no longer wanted. */
  function install(answer: Answer, about: Choice, number: number): boolean {
    if (number < shown || !isChosen(about)) return false
    shown = number
    hasFailed.value = false
    latest.value = { about, answer: keepUnchanged(latest.value?.answer, answer) }
    return true
  }

  async function read() {
    const number = ++asked
    const about = chosen.value
    try {
      const answer = await ask(about)
      if (install(answer, about, number)) failing.loaded(latest)
    } catch (error) {
      // A newer question is on its way, or answered already.
      if (number < asked || number < shown) return
      hasFailed.value = true
      if (latest.value && !isChosen(latest.value.about)) {
        failing.refuse(error)
        chosen.value = latest.value.about
      } else failing.failToLoad(error, latest, !!latest.value)
    }
  }

  /** For somebody who waits for it. Never fails: `failure` says why nothing came. */
  async function load() {
    const number = ++waitedFor
    loading.value = true
    await read()
    if (number === waitedFor) loading.value = false
  }

  let writing = 0
  /** Something happened that the answers to the writes may not know of. */
  let missed = false
  /** A write sent again after a lost answer is answered as it was the first time. */
  let mayBeOld = false

  async function refresh() {
    if (options.settled?.()) return
    if (writing) missed = true
    else await read()
  }

  /**
   * Takes the answer to a write that is answered with the same thing, and hands it on. Whoever sent
   * the write says why it failed.
   */
  async function take(answering: Promise<Answer>): Promise<Answer> {
    missed ||= writing > 0
    writing++
    const number = ++asked
    const about = chosen.value
    try {
      const answer = await answering
      if (!install(answer, about, number) || mayBeOld) missed = true
      mayBeOld = false
      return answer
    } catch (error) {
      // It may be done all the same, and its event may pass for one that says nothing new here.
      if (outcomeUnknown(error)) mayBeOld = missed = true
      throw error
    } finally {
      writing--
      if (!writing && missed) {
        missed = false
        void refresh()
      }
    }
  }

  /** Shows what is known here already. What was asked for before would take it back, and is dropped. */
  function show(answer: Answer) {
    install(answer, chosen.value, ++asked)
  }

  function forget() {
    shown = ++asked
    hasFailed.value = false
    latest.value = undefined
  }

  onScopeDispose(onSessionReset(forget))
  onEachSession(load)
  if (options.chosen) {
    watch(chosen, (about) => {
      if (latest.value && isAlike(latest.value.about, about)) return refresh()
      failing.beginAnew()
      return load()
    })
  }
  onLive<Detail>(follows, refresh, { debounce, unless: ignores })
  onLive('reconnected', refresh)
  if (every) repeatEvery(every, refresh)

  const isKnown = computed(() => !!latest.value && isChosen(latest.value.about))

  return {
    /** Nothing until what is chosen now was read. */
    answer: computed(() => (isKnown.value ? latest.value?.answer : undefined)),
    /** It couldn't be read so far, also while it is tried again: an `UnreadNotice` stands in its place. */
    unread: computed(() => hasFailed.value && !isKnown.value),
    /** The same, but while another choice is read, that of before: for lists that stay in sight. */
    lastAnswer: computed(() => latest.value?.answer),
    loading,
    /** Why it couldn't be read, as text; an empty one closes it. */
    failure: failing.failure,
    failing,
    load,
    take,
    show,
  }
}
