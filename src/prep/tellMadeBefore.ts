import { showNotice } from '@/components/notices/notices'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { prepQuantityText } from './prepTexts'
import type { PrepPlan } from './records'

/**
 * Two people may tick off the same work. What the first one counted holds, and the other, who has
 * counted `made` (nothing for what was planned), reads so.
 */
export function tellMadeBefore(labels: Labels, plan: PrepPlan, id: string, made: number | null) {
  const task = plan.tasks.find((one) => one.id === id)
  if (!task || (task.producedQty ?? null) === made) return
  const { name, producedQty, quantity, unit, doneByName } = task
  const stored = prepQuantityText(labels, producedQty ?? quantity, unit)
  showNotice({
    text: joined(
      name,
      doneByName && `${labels.PREP_DONE_BY}: ${doneByName}`,
      stored && `${labels.PREP_MADE}: ${stored}`,
    ),
    color: 'warning',
    timeout: 8000,
  })
}
