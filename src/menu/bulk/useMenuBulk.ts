import { computed, watch } from 'vue'
import { usePendingEdits } from '@/components/editing/usePendingEdits'
import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { useLabels } from '@/core/i18n/labels'
import { sameSession } from '@/core/session/sessionReset'
import { answeredMenu, bulkConflicts, type BulkConflict } from './bulkConflicts'
import type { MenuBulkData } from './records'
import { useBulkAgreement } from './useBulkAgreement'
import {
  bulkPatch,
  createBulkView,
  type CategoryAnswer,
  type DishAnswer,
  type ShownCategory,
  type ShownDish,
} from './bulkView'

export type MenuBulk = ReturnType<typeof useMenuBulk>

const address = '/menu/bulk?channels=1'

/** One property of the whole menu at a time: answers for categories, exceptions for dishes. */
export function useMenuBulk(onLoaded: () => void) {
  const labels = useLabels()
  const {
    answer: data,
    loading,
    failure: loadError,
    load,
    show,
  } = useLiveAnswer(() => apiCall<MenuBulkData>(address))
  watch(data, () => onLoaded(), { once: true })
  const { running: saving, error, run: attempt } = useTask()
  const groups = usePendingEdits<CategoryAnswer>()
  const dishes = usePendingEdits<DishAnswer>()

  const view = createBulkView()
  const categories = computed<ShownCategory[]>(() => {
    const { categories: stored = [], basicVat = '' } = data.value ?? {}
    return stored.map((one) => view(one, groups.changes.value, dishes.changes.value, basicVat))
  })

  function giveUp() {
    groups.clear()
    dishes.clear()
  }

  /** The category's answer takes the place of what was said for its dishes one by one. */
  function answerCategory({ id, items }: ShownCategory, answer: CategoryAnswer) {
    const before = groups.changes.value.get(id)
    groups.change(id, { ...answer, ...joinChannels(before, answer) })
    for (const item of items) {
      const own = dishes.changes.value.get(item.id)
      if (own) dropOwn(item.id, own, answer)
    }
  }

  function dropOwn(id: string, own: DishAnswer, answer: CategoryAnswer) {
    const { channels, ...others } = answer
    // What is sold as alcohol one by one isn't found among the dishes taxed in full.
    const isSaid = own.isAlcohol && answer.isAlcohol
    const fields = (Object.keys(others) as (keyof typeof others)[]).filter(
      (field) => field in own && !(field === 'isAlcohol' && isSaid),
    )
    if (fields.length) dishes.drop(id, fields)
    if (!channels || !own.channels) return
    const left = Object.entries(own.channels).filter(([channel]) => !(channel in channels))
    if (left.length) dishes.change(id, { channels: Object.fromEntries(left) })
    else dishes.drop(id, ['channels'])
  }

  function answerDish({ id }: Pick<ShownDish, 'id'>, answer: DishAnswer) {
    const before = dishes.changes.value.get(id)
    dishes.change(id, { ...answer, ...joinChannels(before, answer) })
  }

  const pending = computed(() => groups.count.value + dishes.count.value)

  const { conflict, settle } = useBulkAgreement()
  /** The menu as it was when somebody here began to answer. */
  let before: MenuBulkData | undefined
  watch(pending, (count) => (before = count ? (before ?? data.value) : undefined))
  /** As it is if the last save has arrived, though nobody answered. */
  let sent: MenuBulkData | undefined

  const answers = () => [groups.changes.value, dishes.changes.value] as const

  /** What to save of these answers, once it is clear whose count; nothing before that. */
  async function agree(
    now: MenuBulkData,
    given: ReturnType<typeof answers>,
  ): Promise<ReturnType<typeof answers> | undefined> {
    const mine = answeredMenu(now, ...given)
    const conflicts = before ? bulkConflicts({ before, mine, theirs: now, sent }) : []
    if (!conflicts.length) return given
    const kept = await settle(conflicts, now)
    kept?.forEach(keepTheirs)
    return kept ? answers() : undefined
  }

  function keepTheirs({ of, id, field, theirs }: BulkConflict) {
    if (of === 'category') return groups.drop(id, ['vatCode'])
    const text = typeof theirs === 'string' ? theirs : ''
    // A dish keeps its own answer also where its whole category is given another one.
    if (field === 'vatCode') answerDish({ id }, { vatCode: text })
    else if (field === 'fiscalCode') answerDish({ id }, { fiscalCode: text })
    else if (field === 'prepStationId') answerDish({ id }, { prepStationId: text || null })
    else answerDish({ id }, { prepTimeMinutes: typeof theirs === 'number' ? theirs : null })
  }

  /** Whether everything is stored. */
  async function save(): Promise<boolean> {
    if (!pending.value) return false
    const isSame = sameSession()
    const given = answers()
    let isStored = false
    await attempt(async () => {
      // Lists of channels are sent whole: they must hold what colleagues have changed meanwhile.
      const now = await apiCall<MenuBulkData>(address)
      if (!isSame()) return
      const agreed = await agree(now, given)
      if (!agreed || !isSame()) return
      const [forCategories, forDishes] = agreed
      const body = bulkPatch(now, forCategories, forDishes)
      const isEmpty = !body.groups.length && !body.items.length
      sent = answeredMenu(now, ...agreed)
      show(isEmpty ? now : await apiCall<MenuBulkData>(address, { method: 'PATCH', body }))
      sent = undefined
      // What the assistant has proposed meanwhile still waits to be saved.
      groups.settle(forCategories)
      dishes.settle(forDishes)
      before = pending.value ? data.value : undefined
      showNotice({
        text: labels.MBULK_SAVED,
        color: 'success',
        timeout: 4000,
        kind: 'menu-bulk',
      })
      isStored = true
    })
    return isStored
  }

  /** A photo is stored by itself. */
  function notePhoto(itemId: string) {
    const now = data.value
    if (!now) return
    const withPhoto = now.categories.map((category) => {
      if (!category.items.some(({ id }) => id === itemId)) return category
      const items = category.items.map((item) => {
        return item.id === itemId ? { ...item, hasPhoto: true } : item
      })
      return { ...category, items }
    })
    show({ ...now, categories: withPhoto })
  }

  return {
    data,
    categories,
    loading,
    loadError,
    load,
    error,
    saving,
    pending,
    conflict,
    answerCategory,
    answerDish,
    save,
    giveUp,
    notePhoto,
  }
}

/** Each channel is an answer of its own. */
function joinChannels(
  before: Pick<DishAnswer, 'channels'> | undefined,
  { channels }: Pick<DishAnswer, 'channels'>,
) {
  return channels && { channels: { ...before?.channels, ...channels } }
}
