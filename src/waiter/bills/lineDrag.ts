import { readonly, shallowRef } from 'vue'
import { pageZoom } from '@/core/look/pageZoom'
import { followFinger } from '@/core/layout/followFinger'
import type { OrderLine } from '../records'

interface Drag {
  line: OrderLine
  /** Where the dragged line's name stands, in pixels of the page before it is zoomed. */
  x: number
  y: number
  /** The bill under the finger. */
  billNo?: number
}

/** How long the tap that ends a drag still means nothing else. */
const settling = 350

/** One finger drags one line, whatever else the page shows. */
const drag = shallowRef<Drag>()
let endedAt = -Infinity

export function useLineDrag() {
  return { drag: readonly(drag), startDrag, hasJustDragged }
}

/** Drags a line under the finger, and tells on which bill the finger let go. */
function startDrag(
  down: PointerEvent,
  line: OrderLine,
  onDrop: (line: OrderLine, billNo: number) => unknown,
) {
  down.preventDefault()
  const zoom = pageZoom()

  function follow({ clientX, clientY }: PointerEvent) {
    const billNo = billAt(clientX, clientY)
    drag.value = { line, x: clientX / zoom, y: clientY / zoom, billNo }
  }

  followFinger(down, follow, (lifted) => {
    const billNo = lifted ? drag.value?.billNo : undefined
    drag.value = undefined
    endedAt = performance.now()
    if (billNo) onDrop(line, billNo)
  })
  follow(down)
}

function billAt(x: number, y: number): number | undefined {
  const target = document.elementFromPoint(x, y)?.closest<HTMLElement>('[data-bill]')
  return Number(target?.dataset.bill) || undefined
}

function hasJustDragged(): boolean {
  return performance.now() - endedAt < settling
}
