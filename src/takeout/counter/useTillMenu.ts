import { computed, shallowRef, watch, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { joined } from '@/core/i18n/joined'
import { useLabels } from '@/core/i18n/labels'
import { onLive } from '@/core/live/onLive'
import { repeatEvery } from '@/core/repeatEvery'
import type { SalesChannel } from '@/core/session/channels'
import { loadPortions, withPortions } from '@/menu/portions'
import type { MenuBoard } from '@/menu/records'
import { missingTexts } from '@/ordering/missingDishes'
import { unitPrice } from '@/ordering/optionPrices'
import type { BagLine } from './records'

interface TillMenuSource {
  channel?: SalesChannel
  /** It leaves the house in a bag. */
  packed: boolean
  /** The bag stays as it is. */
  held: boolean
  /** It was sold elsewhere already, whatever is left of it. */
  ignoresStock: boolean
}

/** Guests wait at the till: a menu that was lost is asked for again by itself. */
const askAgainEvery = 10_000

/** The menu that the till sells from now. What it doesn't sell in a bag leaves the bag. */
export function useTillMenu(
  source: () => TillMenuSource,
  bag: Ref<BagLine[]>,
  fail: (text: string) => void,
) {
  const labels = useLabels()
  const board = shallowRef<MenuBoard>([])
  const loading = shallowRef(false)
  const isKnown = shallowRef(false)
  /** The menu of what is sold now couldn't be read; there is none, or that of another way to sell. */
  const isLost = shallowRef(false)
  let shownFor = ''
  const categories = computed(() =>
    board.value
      .map((category) => ({ ...category, items: category.items.filter((one) => one.isAvailable) }))
      .filter(({ items }) => items.length > 0),
  )
  const itemById = computed(
    () => new Map(categories.value.flatMap(({ items }) => items).map((item) => [item.id, item])),
  )

  function soldNow(): string {
    const { channel, packed } = source()
    return `${channel} ${packed}`
  }

  let newest = 0

  async function load({ quiet = false } = {}) {
    const { channel, packed } = source()
    const wanted = soldNow()
    const request = ++newest
    loading.value = true
    const isAlcohol = ({ menuItemId }: BagLine) => itemById.value.get(menuItemId)?.isAlcohol
    // A beer that is known as one doesn't wait for the new menu to be taken out.
    const alcohol = packed && takeOut(isAlcohol).length > 0
    if (alcohol) fail(labels.ALCOHOL_NOT_TOGO)
    try {
      const query = { availability: 1, channel, packed: packed ? 1 : undefined }
      const reply = await apiCall<MenuBoard>('/menu/board', { query, silentBackground: quiet })
      // Meanwhile the till sells something else.
      if (request !== newest) return
      board.value = reply
      shownFor = wanted
      isKnown.value = true
      if (isLost.value) fail(shortage.value)
      isLost.value = false
      const isGone = ({ menuItemId }: BagLine) => !itemById.value.has(menuItemId)
      const gone = packed ? takeOut(isGone) : []
      if (!source().held) bag.value.forEach(priceAnew)
      if (gone.length) {
        const missing = gone.map(({ name }) => ({ name, left: 0 }))
        const text = joined(...missingTexts(labels, missing))
        fail(alcohol ? `${labels.ALCOHOL_NOT_TOGO} ${text}` : text)
      }
    } catch (failure) {
      if (request !== newest || (quiet && (isLost.value || shownFor === wanted))) return
      isLost.value = true
      const text = errorText(labels, failure)
      fail(alcohol ? `${labels.ALCOHOL_NOT_TOGO} ${text}` : text)
    } finally {
      if (request === newest) loading.value = false
    }
  }

  /** What a line says must fit the sum that is asked for. */
  function priceAnew(line: BagLine) {
    const item = itemById.value.get(line.menuItemId)
    line.packaging = item?.packagingPrice || undefined
    if (item) line.unitPrice = unitPrice(item, line.optionIds, line.portionFactor)
  }

  function takeOut(leaves: (line: BagLine) => boolean | undefined): BagLine[] {
    const gone = source().held ? [] : bag.value.filter(leaves)
    if (gone.length) bag.value = bag.value.filter((line) => !gone.includes(line))
    return gone
  }

  watch(soldNow, () => load(), { immediate: true })
  onLive(['menu.changed', 'reconnected'], () => load({ quiet: true }), { debounce: 1000 })
  repeatEvery(askAgainEvery, () => isLost.value && !loading.value && load({ quiet: true }))
  onLive('stock.changed', async () => {
    const portions = await loadPortions()
    board.value = withPortions(board.value, portions)
  })

  /** What is in the bag and can't be sold any more, as soon as the menu says so. */
  const shortage = computed(() => {
    if (!isKnown.value || source().ignoresStock) return ''
    const wanted = new Map<string, { name: string; qty: number }>()
    for (const { menuItemId, name, qty } of bag.value) {
      wanted.set(menuItemId, { name, qty: qty + (wanted.get(menuItemId)?.qty ?? 0) })
    }
    const missing = [...wanted].flatMap(([id, { name, qty }]) => {
      const item = itemById.value.get(id)
      const left = item ? (item.portions ?? Infinity) : 0
      return left < qty ? [{ name, left }] : []
    })
    return joined(...missingTexts(labels, missing))
  })
  watch(shortage, (text) => text && fail(text))

  /** The venue has nothing to sell here yet. */
  const isEmpty = computed(() => isKnown.value && !categories.value.length)

  return { categories, itemById, loading, isEmpty, load }
}
