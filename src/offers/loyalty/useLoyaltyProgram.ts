import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { confirmDone } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { ApiError, outcomeUnknown } from '@/core/api/errors'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import { isAlike } from '@/core/keepUnchanged'
import { onLive } from '@/core/live/onLive'
import { sameSession } from '@/core/session/sessionReset'
import type { MenuBoard } from '@/menu/records'
import { loyaltyChange } from './loyaltyRules'
import type { LoyaltyProgram, LoyaltyRules, LoyaltyStats } from './records'
import { useLoyaltyConflict } from './useLoyaltyConflict'

/** Whoever hasn't typed on by then has said what they mean (ms). */
const typingPause = 1000

/** The server is there, but couldn't do it now. */
const isTrouble = (error: unknown) => error instanceof ApiError && error.statusCode >= 500

/**
 * The stamp card, stored change by change as it is made. Changes go out one after the other, since
 * of two on their way at once the older might arrive last, and its number would stay.
 */
export function useLoyaltyProgram() {
  const labels = useLabels()
  const failing = useBoardFailure(undefined, Infinity)
  const read = { failing }
  const program = useLiveAnswer(() => apiCall<LoyaltyProgram>('/venue/loyalty'), read)
  const stats = useLiveAnswer(() => apiCall<LoyaltyStats>('/venue/loyalty/stats'), read)
  const askMenu = () => apiCall<MenuBoard>('/menu/board', { query: { staff: '1' } })
  const menu = useLiveAnswer(askMenu, { failing, follows: ['menu.changed'] })

  /** What was changed here and isn't stored, perhaps because something still lacks. */
  const pending = shallowRef<Partial<LoyaltyRules>>({})
  const rules = computed<LoyaltyProgram | undefined>(
    () => program.answer.value && { ...program.answer.value, ...pending.value },
  )

  const waiting = ref(0)
  let last = Promise.resolve()
  /** Something of what was on its way has arrived. */
  let isAnyStored = false
  /** What was sent from here last: read back, it is nobody else's change. */
  let own: Partial<LoyaltyRules> = {}

  /** Stores what this field says, with what belongs to it, unless something still lacks. */
  function send(field: keyof LoyaltyRules) {
    const change = rules.value && loyaltyChange(field, rules.value)
    if (!change) return
    waiting.value++
    failing.failure.value = ''
    last = storeAfter(last, field, change, sameSession())
  }

  async function storeAfter(
    earlier: Promise<void>,
    field: keyof LoyaltyRules,
    change: Partial<LoyaltyRules>,
    isSame: () => boolean,
  ) {
    await earlier
    if (isSame()) await store(field, change)
    waiting.value--
    if (waiting.value || !isSame()) return
    await stats.load()
    if (isAnyStored && !failing.failure.value) confirmDone(labels.SAVED, 1500)
    isAnyStored = false
  }

  async function store(field: keyof LoyaltyRules, wanted: Partial<LoyaltyRules>) {
    const fields = Object.keys(wanted) as (keyof LoyaltyRules)[]
    // Another owner's word was taken for it meanwhile.
    if (!fields.some((one) => one in pending.value)) return
    // The whole number went out when its first digit was agreed on: sent again, it might put back what
    // another owner has changed since.
    if (isAlike({ ...program.answer.value, ...wanted }, program.answer.value)) return
    try {
      const change = await agree(field, wanted)
      if (!change) return
      own = { ...own, ...change }
      await changeOrLook(
        program.take(apiCall('/venue/loyalty', { method: 'PATCH', body: change })),
        program.load,
        () => isAlike({ ...program.answer.value, ...change }, program.answer.value),
      )
      isAnyStored = true
    } catch (error) {
      failing.refuse(error)
      // What was typed stays to be corrected; a switch must not say what isn't so.
      if ('enabled' in wanted) forget('enabled')
      else if (outcomeUnknown(error) || isTrouble(error)) unsent.add(field)
    }
  }

  /** What was typed while the server couldn't take it. */
  const unsent = new Set<keyof LoyaltyRules>()
  /** Goes out once there is a network again, and when a field is left: nobody types the same anew. */
  function sendAgain() {
    const fields = [...unsent].filter((field) => field in pending.value)
    unsent.clear()
    fields.forEach(send)
  }
  onLive('reconnected', sendAgain)

  const nameOf = (dishId: string) =>
    menu.answer.value?.flatMap(({ items }) => items).find(({ id }) => id === dishId)?.name
  const { conflict, settle } = useLoyaltyConflict(nameOf)
  /** The change to store, once it is clear whose counts; none where another owner's does. */
  async function agree(field: keyof LoyaltyRules, change: Partial<LoyaltyRules>) {
    const before = program.answer.value
    const now = await program.take(apiCall<LoyaltyProgram>('/venue/loyalty'))
    const known = { ...before, ...ownOf(now) }
    const fields = Object.keys(change) as (keyof LoyaltyRules)[]
    const isNews = (one: keyof LoyaltyRules) => now[one] !== known[one] && now[one] !== change[one]
    if (!before || !fields.some(isNews)) return change
    await endOfTyping()
    const mine = rules.value && loyaltyChange(field, rules.value)
    const agreed = mine && (await settle(known, mine, now))
    if (mine && !agreed) fields.forEach(forget)
    return agreed
  }

  function ownOf(rules: LoyaltyRules): Partial<LoyaltyRules> {
    const fields = Object.entries(own) as [keyof LoyaltyRules, unknown][]
    return Object.fromEntries(fields.filter(([field, value]) => rules[field] === value))
  }

  /** Nobody is asked about the first digit of a number. */
  async function endOfTyping() {
    let typed
    do {
      typed = pending.value
      await new Promise((resolve) => setTimeout(resolve, typingPause))
    } while (typed !== pending.value)
  }

  function forget(field: keyof LoyaltyRules) {
    const { [field]: _, ...rest } = pending.value
    pending.value = rest
  }

  // What is stored by now follows the server again, where another owner may change it. Not while more
  // is on its way: the answer to a first digit must not take the place of the whole number.
  watch([program.answer, waiting], ([stored, isWaiting]) => {
    if (isWaiting) return
    const fields = Object.entries(pending.value) as [keyof LoyaltyRules, unknown][]
    for (const [field, value] of fields) if (stored?.[field] === value) forget(field)
  })

  function type(changed: Partial<LoyaltyRules>) {
    pending.value = { ...pending.value, ...changed }
  }

  /** Stores what this field says, with what belongs to it. */
  function saveLoyaltyChange<Field extends keyof LoyaltyRules>(
    field: Field,
    value: LoyaltyRules[Field],
  ) {
    type({ [field]: value })
    // Back from what was never stored, since its least bill was still missing.
    const isBack = field === 'mode' && value === 'visit' && program.answer.value?.mode === 'visit'
    if (isBack && !waiting.value) return forget('mode')
    send(field)
  }

  /** A percentage and its limit are typed one after the other, and stored once both are left. */
  function savePercent() {
    const stored = program.answer.value
    const now = rules.value
    if (!stored || !now) return
    const fields = ['rewardKind', 'rewardPercent', 'rewardCap'] as const
    const isStored = !waiting.value && fields.every((field) => stored[field] === now[field])
    if (!isStored) send('rewardPercent')
  }

  async function loadLoyalty() {
    pending.value = {}
    await Promise.all([program.load(), stats.load(), menu.load()])
  }

  return reactive({
    /** As they are stored, for what guests are told. */
    stored: program.answer,
    rules,
    stats: stats.answer,
    rewardItems: computed(() =>
      menu.answer.value?.flatMap(({ items }) => items.filter(({ isAlcohol }) => !isAlcohol)),
    ),
    loading: computed(() => program.loading.value || stats.loading.value || menu.loading.value),
    loaded: computed(() => !!(program.answer.value && stats.answer.value && menu.answer.value)),
    saving: computed(() => waiting.value > 0),
    failure: failing.failure,
    conflict,
    type,
    saveLoyaltyChange,
    savePercent,
    sendAgain,
    loadLoyalty,
  })
}

export type LoyaltyCard = ReturnType<typeof useLoyaltyProgram>
