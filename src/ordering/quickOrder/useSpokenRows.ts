import { ref, shallowRef, watch, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { needsComposer, withOptionIds } from '../optionRules'
import { parseVoiceOrder, type VoiceOrderRow } from '../spokenOrder/parseVoiceOrder'
import type { QuickOrderBasket, SpokenDish } from './quickOrderBasket'
import type { useSpokenMenu } from './useSpokenMenu'

/** What became of the words of an order. */
export type QuickRow = { key: number } & (
  | { kind: 'line'; uid: number; id: string; note: string; optionIds: readonly string[] }
  | ({ kind: 'compose' } & SpokenDish)
  | { kind: 'out'; id: string }
  | ChoiceRow
  | { kind: 'unknown'; said: string; qty?: number; checking: boolean }
)

interface ChoiceRow {
  kind: 'choice'
  ids: readonly string[]
  qty: number
  note: string
  said: string
  /** The server is being asked. */
  checking: boolean
}

type RowOf<Kind extends QuickRow['kind']> = Extract<QuickRow, { kind: Kind }>

/** What the server makes of a few words. */
interface ServerMatch {
  ids?: string[]
  qty?: number
  note?: string
}

const mostFragments = 8
const longestPhrase = 500
const longestFragment = 160

/**
 * Turns spoken orders into dishes in the basket, and keeps what isn't clear as questions. The basket
 * belongs to whoever shows them.
 */
export function useSpokenRows(
  { language, items, isComposed, voiceMenu }: ReturnType<typeof useSpokenMenu>,
  basket: () => QuickOrderBasket,
  {
    isListening,
    byFrequency,
  }: {
    isListening: Readonly<Ref<boolean>>
    byFrequency: (ids: readonly string[]) => string[]
  },
) {
  const rows = shallowRef<readonly QuickRow[]>([])
  let lastKey = 0
  /** Answers belong to the list for which they were asked. */
  let generation = 0

  /** Puts a dish into the basket; nothing where it joined a line that is shown already. */
  function place({ id, qty, note, optionIds: picked }: SpokenDish): QuickRow | undefined {
    const item = items.value.get(id)
    if (!item) return undefined
    const key = ++lastKey
    if (basket().blocked(id)) return { key, kind: 'out', id }
    const optionIds = withOptionIds(item, picked)
    if (needsComposer(item, isComposed(id), picked)) {
      return { key, kind: 'compose', id, qty, note, optionIds }
    }
    const uid = basket().addLine({ id, qty, note, optionIds })
    if (uid === null) return { key, kind: 'out', id }
    const isShown = rows.value.some((row) => row.kind === 'line' && row.uid === uid)
    return isShown ? undefined : { key, kind: 'line', uid, id, note, optionIds: picked }
  }

  function add(row: QuickRow | undefined) {
    if (row) rows.value = [...rows.value, row]
    return row
  }

  function replace(key: number, by: QuickRow | undefined) {
    rows.value = rows.value.flatMap((row) => (row.key === key ? (by ?? []) : row))
  }

  function addSpoken(spoken: VoiceOrderRow): QuickRow | undefined {
    if (spoken.kind === 'line') return add(place(spoken))
    const key = ++lastKey
    if (spoken.kind === 'unknown') return add({ key, checking: true, ...spoken })
    const { ids, qty, note, said, unsure } = spoken
    return add({ key, kind: 'choice', ids: byFrequency(ids), qty, note, said, checking: unsure })
  }

  function take(phrase: string) {
    if (!phrase.trim()) return
    const added = parseVoiceOrder(phrase, voiceMenu.value).map(addSpoken)
    void askServer(phrase, added.filter(isUncertain))
    void composeNext()
  }

  /** Lets the server have a look at what the device can't place. */
  async function askServer(phrase: string, uncertain: readonly UncertainRow[]) {
    if (!uncertain.length) return
    const asked = generation
    const fragments = uncertain
      .slice(0, mostFragments)
      .map(({ said }) => said.slice(0, longestFragment))
    const body = { phrase: phrase.slice(0, longestPhrase), fragments, lang: language.value }
    const answers = await apiCall<ServerMatch[]>('/menu/voice-match', {
      method: 'POST',
      body,
      silentBackground: true,
    }).catch((): ServerMatch[] => [])
    if (asked !== generation) return
    uncertain.forEach(({ key }, index) => {
      const row = rows.value.find((one) => one.key === key)
      // Meanwhile somebody may have decided, or taken the row away.
      if (row && isUncertain(row)) replace(key, resolved(row, answers[index]))
    })
    void composeNext()
  }

  function resolved(row: UncertainRow, answer: ServerMatch = {}): QuickRow | undefined {
    const ids = (answer.ids ?? []).filter((id) => items.value.has(id))
    const qty = answer.qty ?? row.qty ?? 1
    const note = [row.kind === 'choice' && row.note, answer.note].filter(Boolean).join(', ')
    const [id] = ids
    if (!id) return { ...row, checking: false }
    if (ids.length === 1) return place({ id, qty, note, optionIds: [] })
    const { key, said } = row
    return { key, kind: 'choice', ids: byFrequency(ids), qty, note, said, checking: false }
  }

  function choose({ key, qty, note }: RowOf<'choice'>, id: string) {
    replace(key, place({ id, qty, note, optionIds: [] }))
    void composeNext()
  }

  /** Dishes whose configurator somebody closed: they wait to be asked for. */
  const parked = new Set<number>()
  const isComposing = ref(false)

  /** Opens the configurator for one dish after the other, and never while somebody speaks. */
  async function composeNext(): Promise<void> {
    if (isComposing.value || isListening.value) return
    const row = rows.value.find(
      (one): one is RowOf<'compose'> => one.kind === 'compose' && !parked.has(one.key),
    )
    if (!row) return
    const { key, id, qty, optionIds, note } = row
    isComposing.value = true
    const isDone = await basket().compose(id, { qty, optionIds, note })
    isComposing.value = false
    if (isDone) {
      replace(key, undefined)
      return composeNext()
    }
    parked.add(key)
  }
  watch(isListening, (listens) => !listens && composeNext())

  function composeRow({ key }: QuickRow) {
    parked.delete(key)
    void composeNext()
  }

  function clear() {
    generation++
    rows.value = []
  }

  /** Leaves what somebody still has to decide. */
  function clearSettled() {
    rows.value = rows.value.filter(
      (row) => row.kind === 'compose' || row.kind === 'choice' || isUncertain(row),
    )
  }

  return {
    rows,
    take,
    choose,
    composeRow,
    remove: ({ key }: QuickRow) => replace(key, undefined),
    clear,
    clearSettled,
  }
}

type UncertainRow = RowOf<'choice'> | RowOf<'unknown'>

function isUncertain(row: QuickRow | undefined): row is UncertainRow {
  return (row?.kind === 'choice' || row?.kind === 'unknown') && row.checking
}
