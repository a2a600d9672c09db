import { ref, shallowRef } from 'vue'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import { followFinger } from '@/core/layout/followFinger'
import { useAuthStore } from '@/core/session/auth'
import type { TileItem } from './tile'
import { inOrder, orderAfterMove } from './tileOrder'

interface TilePlace {
  block: string
  to: string
}

/** So near the edge of the window a dragged tile scrolls the page, by so much with every move. */
const edge = 70
const scrollStep = 14

const arranging = ref(false)
const saveError = ref('')
const dragged = shallowRef<TilePlace>()
const target = shallowRef<TilePlace>()

/** The order of the home tiles, which people arrange for themselves; it is kept on their account. */
export function useTileArrange() {
  const auth = useAuthStore()
  const labels = useLabels()

  function ordered<Tile extends TileItem>(block: string | undefined, tiles: readonly Tile[]) {
    return inOrder(tiles, block ? auth.tileOrder[block] : [])
  }

  function isCustom(blocks: readonly string[]): boolean {
    return blocks.some((block) => auth.tileOrder[block]?.length)
  }

  async function save(block: string, order: string[]): Promise<boolean> {
    saveError.value = ''
    try {
      await auth.saveTileOrder(block, order)
      return true
    } catch (error) {
      saveError.value = errorText(labels, error)
      return false
    }
  }

  async function reset(blocks: readonly string[]) {
    for (const block of blocks) {
      if (isCustom([block]) && !(await save(block, []))) return
    }
  }

  function move(block: string, moved: string, place: string) {
    const shown = shownTiles(block)
    // A switch of the venue may have taken either away meanwhile.
    if (!shown.includes(moved) || !shown.includes(place)) return
    void save(block, orderAfterMove(shown, auth.tileOrder[block] ?? [], moved, place))
  }

  /** Follows the finger until it lets go of the tile. */
  function startDrag(block: string, to: string, down: PointerEvent) {
    if (dragged.value || down.button !== 0) return
    down.preventDefault()
    dragged.value = { block, to }
    document.body.classList.add('tiles-dragging')

    function follow({ clientX, clientY }: PointerEvent) {
      if (clientY < edge) scrollBy(0, -scrollStep)
      else if (clientY > innerHeight - edge) scrollBy(0, scrollStep)
      const place = tileAt(clientX, clientY)
      target.value = place?.block === block && place.to !== to ? place : undefined
    }

    followFinger(down, follow, (lifted) => {
      document.body.classList.remove('tiles-dragging')
      const place = target.value
      dragged.value = target.value = undefined
      if (place && lifted) move(block, to, place.to)
    })
  }

  /** The way of the keyboard: the tile changes places with the one before or after it. */
  function step(block: string, to: string, by: -1 | 1) {
    const shown = shownTiles(block)
    const neighbour = shown[shown.indexOf(to) + by]
    if (neighbour) move(block, to, neighbour)
  }

  return {
    arranging,
    saveError,
    ordered,
    isCustom,
    reset,
    startDrag,
    step,
    isDragged: (block: string | undefined, to: string) => isAt(dragged.value, block, to),
    isDropTarget: (block: string | undefined, to: string) => isAt(target.value, block, to),
  }
}

function isAt(place: TilePlace | undefined, block: string | undefined, to: string): boolean {
  return place !== undefined && place.block === block && place.to === to
}

function tileAt(x: number, y: number): TilePlace | undefined {
  const tile = document.elementFromPoint(x, y)?.closest<HTMLElement>('[data-tile-to]')
  const { tileBlock: block, tileTo: to } = tile?.dataset ?? {}
  return block && to ? { block, to } : undefined
}

/** As they stand on the page; one that is leaving may still show them a second time. */
function shownTiles(block: string): string[] {
  const tiles = document.querySelectorAll<HTMLElement>(`[data-tile-block="${CSS.escape(block)}"]`)
  return [...new Set([...tiles].flatMap(({ dataset }) => dataset.tileTo || []))]
}
