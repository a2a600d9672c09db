import { onScopeDispose, ref, shallowRef } from 'vue'
import { followFinger } from '@/core/layout/followFinger'
import { pageZoom } from '@/core/look/pageZoom'
import type { ShiftPlace } from '../board/boardRows'

/** A finger that rests for so long (ms) takes the shift along; until then it may scroll the board. */
const longPress = 280
/** How far (px) a mouse moves before it drags, and a finger before it scrolls. */
const mouseSlack = 5
const fingerSlack = 8
/** So near (px) to an edge the board scrolls, by so much in each frame. */
const edge = 48
const edgeStep = 12

interface Point {
  x: number
  y: number
}

/** One press on a shift, until it is let go of. */
interface Press {
  id: string
  chip: HTMLElement
  from: Point
  at: Point
  letGo: () => void
  timer?: ReturnType<typeof setTimeout>
  drag?: Drag
}

interface Drag {
  ghost: HTMLElement
  /** Where the finger holds it. */
  grip: Point
  zoom: number
  board: HTMLElement | null
  frame: number
}

/**
 * Takes shifts to another cell. Cells that take them carry `data-drop` with the person (or "open"),
 * a bar and the day; those that don't carry the reason as `data-no-drop`, and what scrolls sideways
 * `data-board`. Nothing is drawn anew on the way: the copy under the finger and the mark of the cell
 * below it are changed in the page itself.
 */
export function useShiftDrag(
  onDrop: (shiftId: string, place: ShiftPlace) => void,
  onRefuse: (reason: string) => void,
) {
  const dragging = ref<string>()
  const press = shallowRef<Press>()
  let over: HTMLElement | undefined
  let justDropped = false

  function begin(event: PointerEvent, id: string, chip: HTMLElement) {
    if (event.button !== 0 || press.value) return
    const point = pointOf(event)
    const isMouse = event.pointerType === 'mouse'
    const started: Press = {
      id,
      chip,
      from: point,
      at: point,
      letGo: followFinger(
        event,
        (moved) => move(started, pointOf(moved), isMouse),
        // What the system takes away, for a call or a resting palm, moves no shift.
        (lifted) => (lifted ? drop(started) : end()),
      ),
    }
    press.value = started
    addEventListener('keydown', escape)
    addEventListener('touchmove', holdPage, { passive: false })
    if (!isMouse) started.timer = setTimeout(() => lift(started), longPress)
  }

  function move(held: Press, point: Point, isMouse: boolean) {
    held.at = point
    if (held.drag) return follow(held, held.drag)
    const way = Math.hypot(point.x - held.from.x, point.y - held.from.y)
    if (isMouse && way > mouseSlack) lift(held)
    else if (!isMouse && way > fingerSlack) end()
  }

  function lift(held: Press) {
    const { chip, from } = held
    const { left, top, width, height } = chip.getBoundingClientRect()
    const zoom = pageZoom()
    const ghost = chip.cloneNode(true) as HTMLElement
    ghost.removeAttribute('data-shift')
    ghost.setAttribute('aria-hidden', 'true')
    Object.assign(ghost.style, {
      position: 'fixed',
      inset: '0 auto auto 0',
      // It moves without the page being laid out or drawn again.
      willChange: 'transform',
      zIndex: 'var(--layer-dragged)',
      width: `${width / zoom}px`,
      height: `${height / zoom}px`,
      margin: '0',
      opacity: '0.92',
      boxShadow: 'var(--ui-lifted)',
      pointerEvents: 'none',
    })
    // Beside the board: its look comes along, and what scrolls there doesn't cut it.
    const board = chip.closest<HTMLElement>('[data-board]')
    ;(board?.parentElement ?? document.body).append(ghost)
    chip.dataset.dragged = ''
    const grip = { x: from.x - left, y: from.y - top }
    held.drag = { ghost, grip, zoom, board, frame: 0 }
    dragging.value = held.id
    follow(held, held.drag)
    held.drag.frame = requestAnimationFrame(() => scrollAtEdges(held))
    try {
      navigator.vibrate?.(12)
    } catch {
      // It is felt where the device can.
    }
  }

  function follow({ at }: Press, { ghost, grip, zoom }: Drag) {
    const [x, y] = [(at.x - grip.x) / zoom, (at.y - grip.y) / zoom]
    ghost.style.transform = `translate(${x}px, ${y}px) scale(1.04)`
    mark(cellAt(at))
  }

  function mark(cell: HTMLElement | undefined) {
    if (cell === over) return
    delete over?.dataset.over
    if (cell) cell.dataset.over = ''
    over = cell
  }

  function scrollAtEdges(held: Press) {
    const { drag, at } = held
    if (!drag) return
    const { board } = drag
    const { left, right } = board?.getBoundingClientRect() ?? { left: -Infinity, right: Infinity }
    const x = at.x < left + edge ? -edgeStep : at.x > right - edge ? edgeStep : 0
    const y = at.y < edge ? -edgeStep : at.y > innerHeight - edge ? edgeStep : 0
    if (x) board?.scrollBy({ left: x, behavior: 'instant' })
    if (y) scrollBy({ top: y, behavior: 'instant' })
    // The cells have moved under a finger that rests.
    if (x || y) mark(cellAt(at))
    drag.frame = requestAnimationFrame(() => scrollAtEdges(held))
  }

  function drop({ id, drag }: Press) {
    const { drop: key, noDrop } = over?.dataset ?? {}
    end()
    if (!drag) return
    // The click that follows opens nothing.
    justDropped = true
    setTimeout(() => (justDropped = false))
    if (noDrop !== undefined) onRefuse(noDrop)
    else if (key) {
      const [who, day = ''] = key.split('|')
      onDrop(id, { userId: who === 'open' ? null : (who ?? null), day })
    }
  }

  function end() {
    const held = press.value
    if (!held) return
    press.value = undefined
    held.letGo()
    clearTimeout(held.timer)
    removeEventListener('keydown', escape)
    removeEventListener('touchmove', holdPage)
    if (held.drag) cancelAnimationFrame(held.drag.frame)
    held.drag?.ghost.remove()
    delete held.chip.dataset.dragged
    mark(undefined)
    dragging.value = undefined
  }

  function escape({ key }: KeyboardEvent) {
    if (key === 'Escape') end()
  }

  /** While it takes a shift along, a finger neither scrolls nor enlarges the page. */
  function holdPage(event: TouchEvent) {
    if (press.value?.drag && event.cancelable) event.preventDefault()
  }

  onScopeDispose(end)

  return { dragging, press: begin, wasDrop: () => justDropped }
}

function pointOf({ clientX, clientY }: PointerEvent): Point {
  return { x: clientX, y: clientY }
}

function cellAt({ x, y }: Point): HTMLElement | undefined {
  const below = document.elementFromPoint(x, y)
  return below?.closest<HTMLElement>('[data-drop], [data-no-drop]') ?? undefined
}
