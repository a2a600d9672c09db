import type { Labels } from '@/core/i18n/labels'
import { isFreeKind, isWallKind, movedTable, type Snap } from './moving'
import type { FloorPlanEditor } from './useFloorPlan'

/** Puts all that stands beside the grid onto it, one thing after the other. */
export async function alignToGrid(labels: Labels, plan: FloorPlanEditor, snap: Snap) {
  const room = plan.room
  if (!room || !plan.isOwner) return
  let count = 0
  for (const table of plan.tables.records) {
    const place = movedTable(table, [0, 0], room, snap)
    if (place.posX === table.posX && place.posY === table.posY) continue
    await plan.tables.patch(table.id, place)
    count++
  }
  for (const { id, type, posX, posY } of plan.elements.records) {
    if (isFreeKind(type) || isWallKind(type)) continue
    const place = { posX: snap(posX), posY: snap(posY) }
    if (place.posX === posX && place.posY === posY) continue
    await plan.elements.patch(id, place)
    count++
  }
  const text = count ? `${labels.FLOOR_ALIGNED} (${count})` : labels.FLOOR_ALIGNED_NONE
  plan.notify(text, 'success')
}
