import { onScopeDispose, shallowRef } from 'vue'
import { followFinger } from '@/core/layout/followFinger'
import type { MenuSpot } from './moveInMenu'

/** So near to an edge of the window the page scrolls (px), by so much with each move. */
const edge = 70
const step = 14

/**
 * Drags categories and dishes by their handles. Cards bear `data-menu-category`, and the rows in
 * them `data-row`.
 */
export function useMenuDrag(drop: (dragged: MenuSpot, target: MenuSpot) => unknown) {
  const dragged = shallowRef<MenuSpot | null>(null)
  const target = shallowRef<MenuSpot | null>(null)
  let letGo: (() => void) | undefined

  function start(spot: MenuSpot, down: PointerEvent) {
    if (dragged.value) return
    down.preventDefault()
    dragged.value = spot
    letGo = followFinger(down, follow, end)
  }

  function follow({ clientX, clientY }: PointerEvent) {
    const scroll = clientY < edge ? -step : clientY > innerHeight - edge ? step : 0
    if (scroll) scrollBy({ top: scroll, behavior: 'instant' })
    const next = spotAt(clientX, clientY, dragged.value?.kind === 'item')
    if (next?.id !== target.value?.id) target.value = next
  }

  function end(lifted: boolean) {
    const [from, to] = [dragged.value, target.value]
    dragged.value = target.value = null
    if (lifted && from && to) void drop(from, to)
  }

  onScopeDispose(() => letGo?.())
  return { dragged, target, start }
}

function spotAt(x: number, y: number, amongItems: boolean): MenuSpot | null {
  const element = document.elementFromPoint(x, y)
  const row = amongItems && element?.closest<HTMLElement>('[data-row]')?.dataset.row
  if (row) return { kind: 'item', id: row }
  const card = element?.closest<HTMLElement>('[data-menu-category]')?.dataset.menuCategory
  return card ? { kind: 'category', id: card } : null
}
