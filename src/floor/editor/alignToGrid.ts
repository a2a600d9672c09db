import type { Labels } from '@/core/i18n/labels'
import { isFreeKind, isWallKind, movedTable, type Snap } from './moving'
import type { FloorPlanEditor } from './useFloorPlan'

/** Puts all that stands beside the grid onto it, one thing after the other. */
export async function alignToGrid(labels: Labels, plan: FloorPlanEditor, snap: Snap) {
  const room = plan.room
  if (!room || !plan.isOwner) return
  const saved: boolean[] = []
  for (const table of plan.tables.records) {
    const place = movedTable(table, [0, 0], room, snap)
    if (place.posX === table.posX && place.posY === table.posY) continue
    saved.push(await plan.tables.patch(table.id, place))
  }
  for (const { id, type, posX, posY } of plan.elements.records) {
    if (isFreeKind(type) || isWallKind(type)) continue
    const place = { posX: snap(posX), posY: snap(posY) }
    if (place.posX === posX && place.posY === posY) continue
    saved.push(await plan.elements.patch(id, place))
  }
  // Why something couldn't be moved is told already, and must stay in sight.
  if (saved.includes(false)) return
  const text = saved.length
    ? `${labels.FLOOR_ALIGNED} (${saved.length})`
    : labels.FLOOR_ALIGNED_NONE
  plan.notify(text, 'success')
}
