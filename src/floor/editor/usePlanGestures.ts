/*
 * Turns a press on the plan into a drag or a resize of one table or element. Each gesture keeps
 * the record as it was at the start, shows a new position computed from that start and the whole
 * pull on every move, and hands the final one to `settle`, which saves it or puts the start back.
 * One `letGo` is shared by all gestures, so that starting another or unmounting stops the one
 * under way.
 */
import { onBeforeUnmount, ref, type Ref } from 'vue'
import { followFinger } from '@/core/layout/followFinger'
import { pageZoom } from '@/core/look/pageZoom'
import type { FloorElement, FloorTable } from '../records'
import {
  droppedElement,
  flushWithWalls,
  gridSnap,
  movedElement,
  movedTable,
  resized,
  type ResizeHandle,
} from './moving'
import type { FloorPlanEditor } from './useFloorPlan'
import { wallSegments } from './wallSegments'

type Pull = readonly [x: number, y: number]

/** The owner's finger, pen or mouse on the plan: it drags what it pressed, or pulls at its side. */
export function usePlanGestures(plan: FloorPlanEditor, zoom: Readonly<Ref<number>>) {
  const { tables, elements } = plan
  const snapping = ref(true)
  const gridStep = ref(20)
  let letGo: (() => void) | undefined

  // Asked anew for every move, so pressing or releasing Alt takes effect in the middle of a drag.
  function snapFor({ altKey }: PointerEvent) {
    return snapping.value && !altKey ? gridSnap(gridStep.value) : undefined
  }

  /** `move` gets how far the pointer has come since it went down, in plan units. */
  function follow(
    down: PointerEvent,
    move: (pull: Pull, event: PointerEvent) => void,
    end: (lifted: boolean) => void,
  ) {
    down.preventDefault()
    letGo?.()
    // Pointer distances are screen pixels: at zoom 0.5 and page zoom 1, a pull of 30 px is 60 plan
    // units. The scale is read once and holds for the whole gesture.
    const scale = zoom.value * pageZoom()
    letGo = followFinger(
      down,
      (event) =>
        move(
          [(event.clientX - down.clientX) / scale, (event.clientY - down.clientY) / scale],
          event,
        ),
      end,
    )
  }
  onBeforeUnmount(() => letGo?.())

  /** What was typed about it holds from here on; its field would put that back later. */
  function leaveField() {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  }

  /** What can't stand there, or was taken away from the finger, goes back to where it was. */
  function settle<Entry extends FloorTable | FloorElement>(
    records: {
      find(id: string): Entry | undefined
      show(id: string, fields: Partial<Entry>): void
      restore(before: Entry): void
      patch(id: string, fields: Partial<Entry>): Promise<boolean>
    },
    start: Entry,
    fields: Partial<Entry>,
    lifted: boolean,
  ) {
    if (!records.find(start.id)) return
    // Shown before `invalid` is read, so that the record stands at its final place when it is
    // judged.
    records.show(start.id, fields)
    const names = Object.keys(fields) as (keyof Entry)[]
    if (!lifted || plan.layout.invalid.has(start.id)) {
      records.restore(start)
    } else if (names.some((name) => fields[name] !== start[name])) {
      // A press without movement changes no field and sends nothing. `patch` reports its own
      // failure, so its promise can be dropped.
      void records.patch(start.id, fields)
    }
  }

  function dragTable(down: PointerEvent, { id }: FloorTable) {
    leaveField()
    plan.select('table', id)
    const room = plan.room
    // Read only after `select`: a changed selection makes `usePlanFields` write typed values into
    // the records synchronously, and an earlier copy would bring the old ones back on restore.
    const start = tables.find(id)
    if (!plan.isOwner || !room || !start) return
    follow(
      down,
      (pull, event) => tables.show(id, movedTable(start, pull, room, snapFor(event))),
      (lifted) => {
        const now = tables.find(id)
        if (now) settle(tables, start, flushWithWalls(now, room), lifted)
      },
    )
  }

  function dragElement(down: PointerEvent, { id }: FloorElement) {
    leaveField()
    plan.select('element', id)
    const room = plan.room
    const start = elements.find(id)
    if (!plan.isOwner || !room || !start) return
    follow(
      down,
      (pull, event) => elements.show(id, movedElement(start, pull, room, snapFor(event))),
      (lifted) => {
        const now = elements.find(id)
        if (!now) return
        // Built at the drop from the current elements, because dead zones add walls of their own.
        const walls = wallSegments(room, elements.records)
        settle(elements, start, droppedElement(now, room, walls), lifted)
      },
    )
  }

  function resize(down: PointerEvent, handle: ResizeHandle) {
    leaveField()
    const room = plan.room
    const { table, element } = plan
    if (!room) return
    const boxOf = ({ posX, posY, width, height }: FloorTable | FloorElement) => ({
      posX,
      posY,
      width,
      height,
    })
    if (table) {
      follow(
        down,
        (pull, event) => {
          // The least sizes, 20 here and 10 for elements, match the limits for typed sizes in
          // `usePlanFields`.
          const limits = { least: 20, room, snap: snapFor(event) }
          tables.show(table.id, resized(table, handle, pull, limits))
        },
        (lifted) => settle(tables, table, boxOf(tables.find(table.id) ?? table), lifted),
      )
    } else if (element) {
      follow(
        down,
        (pull) => elements.show(element.id, resized(element, handle, pull, { least: 10 })),
        (lifted) => settle(elements, element, boxOf(elements.find(element.id) ?? element), lifted),
      )
    }
  }

  return { snapping, gridStep, dragTable, dragElement, resize }
}
