/*
 * Puts the state of useToday on paper as groups of checklist lines: open preparations first, then
 * what is still open for buffets and events, then the finished preparations. The two kinds of work
 * have different fields, so taskLine and rowLine each bring theirs into the shape printChecklist
 * takes. Clock texts and the question of what is already due rest on the zone and the clock held
 * in today.
 */
import { formatDay } from '@/core/i18n/dates'
import { fillText } from '@/core/i18n/fillText'
import { joined } from '@/core/i18n/joined'
import type { Labels } from '@/core/i18n/labels'
import { printChecklist, type ChecklistItem } from '@/device/print/papers/printChecklist'
import { buffetSourceText, stripBuffetNote } from '../productionTexts'
import { venueClockText } from '@/station/stationTexts'
import { prepQuantityText, taskQuantityText } from '../prepTexts'
import type { PrepPlan } from '../records'
import type { DayTask, ProductionRow } from './dayWork'
import type { Today } from './useToday'
import { workTexts } from './workTexts'

/** The whole day's work to tick off on paper. */
export function printPrepPlan(labels: Labels, { businessDay }: PrepPlan, today: Today) {
  const { openTasks, doneTasks, sections } = today

  function taskLine(task: DayTask): ChecklistItem {
    const { asap, overdue, targetTime, sources, note } = task
    // The start text is empty once the time has come or when none is known; the line then shows
    // targetTime instead.
    const { startBy } = workTexts(labels, task, task.quantity, today)
    return {
      name: task.name,
      qty: taskQuantityText(labels, task),
      sub: joined(
        asap && labels.PREP_ASAP,
        startBy || targetTime,
        ...sources.map((source) => buffetSourceText(labels, source)),
        stripBuffetNote(note, sources.length > 0),
      ),
      critical: asap || overdue,
    }
  }

  // Rows have no asap or overdue, so a shortfall text is what marks one as critical.
  function rowLine(row: ProductionRow): ChecklistItem {
    const { startBy, fridge, shortfall } = workTexts(labels, row, row.qty, today)
    const serveAt = venueClockText(row.serveAt, today.zone)
    return {
      name: row.name,
      qty: prepQuantityText(labels, row.qty, row.unit),
      sub: joined(
        startBy,
        serveAt && fillText(labels.PREPDAY_SERVE_AT, { '{time}': serveAt }),
        fridge,
        shortfall,
      ),
      critical: !!shortfall,
    }
  }

  // The count follows from the lines handed in, so for a buffet or event it tells what is left and
  // not the section's total.
  const group = (heading: string, items: ChecklistItem[]) => {
    return { heading, count: items.length, items }
  }
  // The section of kind 'prep' is filtered out because its rows are empty and its tasks already
  // stand in the first group.
  printChecklist(
    `${labels.PREP_TITLE} — ${formatDay(businessDay)}`,
    labels.PREP_SUBTITLE,
    [
      group(labels.PREP_TITLE, openTasks.map(taskLine)),
      ...sections
        .filter(({ kind }) => kind !== 'prep')
        .map(({ title, time, rows }) =>
          group(joined(title, time), rows.filter(({ done }) => !done).map(rowLine)),
        ),
      group(labels.PREP_DONE, doneTasks.map(taskLine)),
    ],
    labels.PRINT_PDF,
  )
}
