/*
 * Keeps what is typed over existing costs as drafts until it is saved, and deletes costs. A save
 * first reads the month again, settles with conflict.resolve() what a colleague has changed
 * meanwhile, and only then sends name and amount together. Values whose answer was lost are
 * remembered in "unanswered", so that the next save recognises them as its own. Each write carries
 * the month it began in, since the page may show another one by the time it is answered.
 */
import { shallowReactive, type Ref } from 'vue'
import { oneSaveForEach } from '@/components/editing/oneSaveAtATime'
import { useEditConflict } from '@/components/editing/useEditConflict'
import { confirmDone } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { deleteRecord } from '@/core/api/deleteRecord'
import { ApiError, outcomeUnknown } from '@/core/api/errors'
import { formatMoneyShort } from '@/core/i18n/numbers'
import { useLabels } from '@/core/i18n/labels'
import { isAlike } from '@/core/keepUnchanged'
import { readOverheadAmount } from './overheadAmount'
import type { OverheadCost, OverheadMonth } from './records'

/** What is typed over a cost and isn't saved; a field that nobody has touched is missing. */
interface Draft {
  month: string
  /** The cost as it was before. */
  base: OverheadCost
  name?: string
  /**
   * The raw text, so that a half-typed amount stays as it is; valuesOf() reads it.
   */
  amount?: string
}

type Values = Pick<OverheadCost, 'name' | 'amount'>

const plain = ({ name, amount }: OverheadCost): Values => ({ name, amount })

/** Null while they can't be a cost. */
function valuesOf({ base, name, amount }: Draft): Values | null {
  // With only "12,6" typed over the cost "Czynsz", this gives the name "Czynsz" and the amount 13.
  const values = {
    name: (name ?? base.name).trim(),
    amount: amount === undefined ? base.amount : readOverheadAmount(amount),
  }
  return values.name && values.amount !== null ? { ...values, amount: values.amount } : null
}

interface Sheet {
  month: Ref<string>
  readMonth: (month: string) => Promise<OverheadMonth>
  /** Shows what is known of a month's costs now, if that month is in sight. */
  showRows: (
    month: string,
    rows: (known: readonly OverheadCost[]) => readonly OverheadCost[],
  ) => void
  /** Something new is tried. */
  begin: () => void
  refuse: (error: unknown) => void
}

/** The costs that stand there, as they are typed over and deleted. */
export function useOverheadEdits({ month, readMonth, showRows, begin, refuse }: Sheet) {
  const labels = useLabels()
  const conflict = useEditConflict()
  const drafts = shallowReactive(new Map<string, Draft>())
  const removing = shallowReactive(new Set<string>())
  /** What went out and may be stored: read back, it is nobody else's change. */
  const unanswered = new Map<string, Values>()

  // What the fields show: the typed text where there is some, otherwise the stored value.
  const textsOf = (cost: OverheadCost) => {
    const { name = cost.name, amount = String(cost.amount) } = drafts.get(cost.id) ?? {}
    return { name, amount }
  }

  const isChanged = ({ id }: OverheadCost) => drafts.has(id)

  function type(cost: OverheadCost, typed: { name: string } | { amount: string }) {
    // The first keystroke fixes month and base; later ones keep them, so that the comparison stays
    // with what the person saw.
    const draft = drafts.get(cost.id) ?? { month: month.value, base: cost }
    // A new object each time: the map is only shallowly reactive, and save() tells by identity
    // whether typing went on.
    drafts.set(cost.id, { ...draft, ...typed })
  }

  async function readRows(about: string): Promise<readonly OverheadCost[]> {
    const { rows } = await readMonth(about)
    showRows(about, () => rows)
    return rows
  }

  /** It goes out whole, and a colleague may have changed what nobody touched here. */
  async function agreedValues({ month: about, base }: Draft, mine: Values): Promise<Values | null> {
    const rows = await readRows(about)
    const theirs = rows.find(({ id }) => id === base.id)
    // A colleague has deleted the cost. The draft has nothing left to change, and null stops the
    // save.
    if (!theirs) {
      drafts.delete(base.id)
      refuse(new ApiError(404, 'NOT_FOUND'))
      return null
    }
    // Say 3000 was sent over 2000 and its answer lost. If 3000 is read now, it becomes the base,
    // and typing 2000 back is a plain change instead of a conflict.
    const sent = unanswered.get(base.id)
    return conflict.resolve(
      {},
      sent && isAlike(sent, plain(theirs)) ? sent : plain(base),
      mine,
      plain(theirs),
      (key) => (key === 'name' ? labels.OVERHEAD_NAME : labels.OVERHEAD_AMOUNT),
      (key, value) => (key === 'amount' ? formatMoneyShort(value as number) : null),
    )
  }

  async function store({ month: about, base }: Draft, values: Values): Promise<OverheadCost> {
    const { id } = base
    const path = `/overhead-costs/${id}`
    // Noted before the call, so that it is there if the answer is lost. A clear refusal removes it
    // again, as nothing was stored then.
    unanswered.set(id, values)
    const change = apiCall<OverheadCost>(path, { method: 'PATCH', body: values })
    const answered = change.catch((error: unknown) => {
      if (!outcomeUnknown(error)) unanswered.delete(id)
      throw error
    })
    let known: readonly OverheadCost[] = []
    const stored = await changeOrLook(
      answered,
      async () => (known = await readRows(about)),
      () => known.some((one) => one.id === id && isAlike(plain(one), values)),
    )
    // Skipped when the outcome stays unknown and the call throws, which leaves the note for the
    // next save.
    unanswered.delete(id)
    // Without an answer the read has shown these very values, so they stand in for the reply.
    return stored ?? { ...base, ...values }
  }

  const save = oneSaveForEach(async (id) => {
    const draft = drafts.get(id)
    if (!draft) return
    const mine = valuesOf(draft)
    // An impossible or unchanged draft is dropped, and the field shows the stored value again.
    // With a write unanswered even an unchanged one goes out, because the server may hold
    // something else.
    if (!mine || (!unanswered.has(id) && isAlike(mine, plain(draft.base)))) {
      drafts.delete(id)
      return
    }
    begin()
    try {
      const body = await agreedValues(draft, mine)
      // Meanwhile it may have been deleted here.
      if (!body || !drafts.has(id)) return
      const stored = await store(draft, body)
      const typed = drafts.get(id)
      // The same object means that nothing was typed during the save. Otherwise the newer text
      // stays, and is compared with what has just been stored.
      if (typed === draft) drafts.delete(id)
      else if (typed) drafts.set(id, { ...typed, base: stored })
      showRows(draft.month, (rows) => rows.map((one) => (one.id === id ? stored : one)))
      confirmDone(labels.SAVED, 1500)
    } catch (error) {
      // Without a draft there is nothing to report on: the cost is being deleted.
      if (drafts.has(id)) refuse(error)
    }
  })

  async function remove({ id }: OverheadCost) {
    if (removing.has(id)) return
    removing.add(id)
    const about = month.value
    // Dropped before save() is awaited, so that a save still reading the month finds no draft and
    // sends nothing.
    drafts.delete(id)
    begin()
    try {
      // What was typed last may be on its way.
      await save(id)
      let known: readonly OverheadCost[] = []
      // After a lost answer, a month without this cost proves the deletion.
      await changeOrLook(
        deleteRecord(`/overhead-costs/${id}`),
        async () => (known = await readRows(about)),
        () => !known.some((one) => one.id === id),
      )
      showRows(about, (rows) => rows.filter((one) => one.id !== id))
    } catch (error) {
      refuse(error)
    } finally {
      removing.delete(id)
    }
  }

  return { conflict, textsOf, isChanged, type, save, removing, remove }
}
