import { computed, reactive, ref, shallowRef } from 'vue'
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
import type { BuffetDayState } from '../useBuffetDay'

/** By dish, only the figures that were typed here: colleagues count the others. */
type Draft = Readonly<Record<string, Partial<CloseFigures>>>

/** Whatever else the device holds under that name is no draft. */
function readDraft(key: string): Draft {
  try {
    const stored: unknown = JSON.parse(readStored(key) ?? '{}')
    return Object.fromEntries(
      Object.entries(stored ?? {}).map(([id, figures]) => [id, readFigures(figures)]),
    )
  } catch {
    return {}
  }
}

function readFigures(stored: Partial<CloseFigures> | null): Partial<CloseFigures> {
  const typed = closeFields.flatMap((field) => {
    const figure = stored?.[field]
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

  const figuresOf = ({ id, returnedQty, staffQty, wasteQty }: BuffetPlanItem): CloseFigures => ({
    returnedQty,
    staffQty,
    wasteQty,
    ...draft.value[id],
  })
  const unsaid = computed(() => made.value.filter((item) => !isSaid(item, figuresOf(item))))
  const tooMuch = (item: BuffetPlanItem) => isTooMuch(item, figuresOf(item))

  function begin() {
    key.value = `morenta.buffet.close.${serviceId()}.${board.today?.businessDay}`
    draft.value = readDraft(key.value)
    restSold.value = false
    error.value = ''
  }

  function write(figures: Draft) {
    draft.value = { ...draft.value, ...figures }
    writeStored(key.value, JSON.stringify(draft.value))
  }

  /** Whether it is written down, or there was nothing to write. */
  async function save(): Promise<boolean> {
    if (made.value.some(tooMuch)) {
      error.value = labels.BUFFET_LEFTOVER_EXCEEDS_PRODUCTION
      return false
    }
    const lines = made.value
      .filter((item) => !unsaid.value.includes(item))
      .map((item) => closeLine(item.id, figuresOf(item)))
    if (!lines.length) return true
    const body = {
      lines,
      ...(restSold.value && !unsaid.value.length && { allRemainingSold: true }),
    }
    const path = `/buffet/plan/${serviceId()}/close`
    return attempt(async () => {
      const { closed } = await board.changeAndCount<'closed'>(path, { body })
      board.notice = formatPlural(labels.BUFFET_CLOSED_COUNT_CNT, { n: closed })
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
    begin,
    figuresOf,
    tooMuch,
    type(item: BuffetPlanItem, field: CloseField, value: number | null) {
      const before = figuresOf(item)
      const figure = withTyped(item, before, field, value)[field]
      if (figure !== before[field])
        write({ [item.id]: { ...draft.value[item.id], [field]: figure } })
    },
    say: ({ id }: BuffetPlanItem, figures: CloseFigures) => write({ [id]: figures }),
    sellRest() {
      write(Object.fromEntries(unsaid.value.map(({ id }) => [id, nothingLeft])))
      restSold.value = true
    },
    save,
  })
}
