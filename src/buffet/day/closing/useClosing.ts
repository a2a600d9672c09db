/*
 * Collects the figures typed for a service's finished dishes and sends them off as its closing.
 * begin has to run first, because it sets the storage key and loads the draft; from then on write
 * changes the draft and its stored copy together. What is shown is the board's figures with the
 * draft laid over them. save settles differences with colleagues, checks the amounts, posts the
 * dishes that are said and finally clears the draft.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useEditConflict } from '@/components/editing/useEditConflict'
import { confirmDone } from '@/components/notices/notices'
import { useTask } from '@/core/api/useTask'
import { readStored, writeStored } from '@/core/deviceStorage'
import { useLabels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { BuffetDayPlan, BuffetPlanItem } from '../records'
import {
  closeFields,
  closeLine,
  isSaid,
  isTooMuch,
  nothingLeft,
  withTyped,
  type CloseField,
  type CloseFigures,
} from './closing'
import { portionsText } from '../dishTexts'
import type { BuffetDayState } from '../useBuffetDay'

type Typed = Partial<CloseFigures>

/**
 * By dish, only the figures that were typed here: colleagues count the others. `before` is what was
 * written down by then.
 */
type Draft = Readonly<Record<string, Typed & { before?: Typed }>>

/** Whatever else the device holds under that name is no draft. */
function readDraft(key: string): Draft {
  try {
    const stored: unknown = JSON.parse(readStored(key) ?? '{}')
    // Stored JSON can have any shape, so each entry is rebuilt from the known fields alone. Text
    // that can't be parsed ends in the catch as an empty draft.
    return Object.fromEntries(
      Object.entries((stored ?? {}) as Draft).map(([id, figures]) => [
        id,
        { ...readFigures(figures), before: readFigures(figures?.before) },
      ]),
    )
  } catch {
    return {}
  }
}

function readFigures(stored: Typed | null | undefined): Typed {
  const typed = closeFields.flatMap((field) => {
    const figure = stored?.[field]
    // A typed null is kept, since it differs from a field that was never typed. For anything else
    // the empty array leaves the field out.
    return typeof figure === 'number' || figure === null ? [[field, figure]] : []
  })
  return Object.fromEntries(typed)
}

/**
 * What became of a service's dishes. Somebody counts with interruptions: what is typed waits on this
 * device, and what colleagues write down meanwhile shows at once.
 */
export function useClosing(board: BuffetDayState, serviceId: () => string) {
  const labels = useLabels()
  const { running: saving, error, run: attempt } = useTask()
  const key = ref('')
  const draft = shallowRef<Draft>({})
  /** The rest was said to be eaten. */
  const restSold = ref(false)

  const service = computed((): BuffetDayPlan | undefined =>
    board.today?.services.find(({ id }) => id === serviceId()),
  )
  const made = computed(() => service.value?.items.filter(({ status }) => status === 'done') ?? [])

  const columns = computed((): Readonly<Record<CloseField, string>> => {
    const isPlated = service.value?.style === 'plated'
    return {
      returnedQty: isPlated ? labels.BUFFET_RETURNED_POT : labels.BUFFET_RETURNED,
      staffQty: labels.BUFFET_STAFF_MEAL,
      wasteQty: labels.BUFFET_WASTE,
    }
  })

  function figuresOf({ id, returnedQty, staffQty, wasteQty }: BuffetPlanItem): CloseFigures {
    // `before` is taken out so that only figures are laid over the board's. With 300 returned on
    // the board and a draft of 150 for staff, both count; a typed null hides the board's number as
    // well.
    const { before: _before, ...typed } = draft.value[id] ?? {}
    return { returnedQty, staffQty, wasteQty, ...typed }
  }
  const unsaid = computed(() => made.value.filter((item) => !isSaid(item, figuresOf(item))))
  const tooMuch = (item: BuffetPlanItem) => isTooMuch(item, figuresOf(item))

  function begin() {
    // Service and business day are both in the key, so a draft from another day or service isn't
    // picked up.
    key.value = `morenta.buffet.close.${serviceId()}.${board.today?.businessDay}`
    draft.value = readDraft(key.value)
    restSold.value = false
    error.value = ''
  }

  /** The draft of a dish with more figures; `seen` by somebody who knows what is written down now. */
  function withFigures(item: BuffetPlanItem, figures: Typed, seen: boolean): Draft[string] {
    const earlier = draft.value[item.id]
    const before = { ...earlier?.before }
    for (const field of closeFields) {
      // `before` takes the board's value when a field is first typed, and later typing leaves it
      // alone. If the board said 0, 300 was typed, a colleague wrote 150 and 450 is typed now, it
      // stays 0, and agree can tell that the board has moved.
      const isNew = figures[field] !== undefined && earlier?.[field] === undefined
      if (isNew || seen) before[field] = item[field]
    }
    return { ...earlier, ...figures, before }
  }

  function write(items: readonly BuffetPlanItem[], figures: Typed, seen = false) {
    const typed = items.map((item) => [item.id, withFigures(item, figures, seen)] as const)
    // The draft is replaced, not changed in place, because a shallowRef reacts only to a new
    // value. Dishes that aren't among the items keep their entries.
    draft.value = { ...draft.value, ...Object.fromEntries(typed) }
    writeStored(key.value, JSON.stringify(draft.value))
  }

  const conflict = useEditConflict()
  /** Whose figures count where a colleague has written down others since these were typed. */
  async function agree(): Promise<boolean> {
    // Only typed fields take part: a dish with two typed figures gives two entries, each with a
    // key made of the dish's id and the field.
    const fields = made.value.flatMap((item) =>
      closeFields
        .filter((field) => draft.value[item.id]?.[field] !== undefined)
        .map((field) => ({ key: `${item.id} ${field}`, item, field })),
    )
    const figuresBy = (figureOf: (item: BuffetPlanItem, field: CloseField) => number | null) =>
      Object.fromEntries(fields.map(({ key, item, field }) => [key, figureOf(item, field)]))
    const fieldOf = (key: string) => fields.find((one) => one.key === key)
    // For each field this hands over what the board said when it was typed, the figure that counts
    // here and what the board says now. Without an agreement save stops and the draft stays as it
    // is.
    const agreed = await conflict.resolve(
      {},
      figuresBy(({ id }, field) => draft.value[id]?.before?.[field] ?? null),
      figuresBy((item, field) => figuresOf(item)[field]),
      figuresBy((item, field) => item[field]),
      (key) => {
        const about = fieldOf(key)
        return about ? `${about.item.name}: ${columns.value[about.field]}` : key
      },
      (key, figure) => {
        const about = fieldOf(key)
        return about && typeof figure === 'number'
          ? portionsText(labels, figure, about.item, 2)
          : undefined
      },
    )
    if (!agreed) return false
    // Writing the result back as seen moves `before` up to the board's value, so the next save
    // compares from there.
    for (const { key, item, field } of fields) write([item], { [field]: agreed[key] }, true)
    return true
  }

  /** Whether it is written down, or there was nothing to write. */
  async function save(): Promise<boolean> {
    if (!(await agree())) return false
    if (made.value.some(tooMuch)) {
      error.value = labels.BUFFET_LEFTOVER_EXCEEDS_PRODUCTION
      return false
    }
    // Dishes that are still unsaid are left out and don't hold up the others. If no line remains,
    // save reports true without a request.
    const lines = made.value
      .filter((item) => !unsaid.value.includes(item))
      .map((item) => closeLine(item.id, figuresOf(item)))
    if (!lines.length) return true
    const body = {
      lines,
      ...(restSold.value && !unsaid.value.length && { allRemainingSold: true }),
    }
    const path = `/buffet/plan/${serviceId()}/close`
    // Compares the board with what was sent: each dish must be closed and each of its figures
    // equal.
    const isStored = () =>
      lines.every(({ itemId, ...figures }) => {
        const now = board.dishNow(itemId)
        return now?.closed && closeFields.every((field) => now[field] === figures[field])
      })
    return attempt(async () => {
      const reply = await board.changeAndCount<'closed'>(path, { body }, isStored)
      // Where the reply brings no count, the number of lines sent takes its place.
      const n = reply?.closed ?? lines.length
      confirmDone(formatPlural(labels.BUFFET_CLOSED_COUNT_CNT, { n }))
      // Reached only after the change has gone through. If the request throws, the draft is still
      // there, on screen and on the device.
      writeStored(key.value, null)
      draft.value = {}
    })
  }

  return reactive({
    service,
    made,
    unsaid,
    saving,
    error,
    conflict,
    columns,
    begin,
    figuresOf,
    tooMuch,
    type(item: BuffetPlanItem, field: CloseField, value: number | null) {
      const before = figuresOf(item)
      // Only the field that was typed is taken from the result, and an unchanged figure isn't
      // written, so typing the same number again leaves no trace in the draft.
      const figure = withTyped(item, before, field, value)[field]
      if (figure !== before[field]) write([item], { [field]: figure })
    },
    say: (item: BuffetPlanItem, figures: CloseFigures) => write([item], figures),
    sellRest() {
      // The flag set afterwards is sent only if no dish is unsaid by the time of saving.
      write(unsaid.value, nothingLeft)
      restSold.value = true
    },
    save,
  })
}
