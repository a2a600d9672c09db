import type { Labels } from '@/core/i18n/labels'
import { isFreeKind, isWallKind, movedTable, type Snap } from './moving'
import type { FloorPlanEditor } from './useFloorPlan'

/** Puts all that stands beside the grid onto it, one thing after the other. */
export async function alignToGrid(labels: Labels, plan: FloorPlanEditor, snap: Snap) {
  const room = plan.room.value
  if (!room || !plan.isOwner.value) return
  let count = 0
  for (const table of plan.tables.records.value) {
    const place = movedTable(table, [0, 0], room, snap)
    if (place.posX === table.posX && place.posY === table.posY) continue
    await plan.tables.patch(table.id, place)
    count++
  }
  for (const { id, type, posX, posY } of plan.elements.records.value) {
    if (isFreeKind(type) || isWallKind(type)) continue
    const place = { posX: snap(posX), posY: snap(posY) }
    if (place.posX === posX && place.posY === posY) continue
    await plan.elements.patch(id, place)
    count++
  }
  const text = count ? `${labels.FLOOR_ALIGNED} (${count})` : labels.FLOOR_ALIGNED_NONE
  plan.notify(text, 'success')
}
