import { titleLines } from '../documentBody'
import { baseDocumentStyle } from '../documentStyle'
import { escapeHtml } from '../documentText'
import { openPrintable } from '../openPrintable'
import scheduleGridStyle from './scheduleGrid.css?inline'

export interface ScheduleGridDoc {
  title: string
  subtitle: string
  status: string
  /** Prints the status as a warning. */
  statusWarn?: boolean
  personHeader: string
  hoursHeader: string
  days: ScheduleDay[]
  rows: ScheduleRow[]
  /** Shifts that nobody covers. */
  open?: { label: string; cells: ScheduleEntry[][] }
  legend?: string
  /** When the schedule was printed. */
  printed: string
  /** For a whole month: narrow days, shifts on two lines. */
  compact?: boolean
}

interface ScheduleDay {
  /** The weekday; the date stands under it. */
  label: string
  sub: string
  /** A holiday's name. */
  note?: string
  /** Shown on pointing at the day. */
  title?: string
  /** A day off: a grey column. */
  dim?: boolean
}

interface ScheduleRow {
  name: string
  sub?: string
  /** Somebody who steps in when needed. */
  reserve?: boolean
  hours?: string
  /** What the person does on each of the days. */
  cells: ScheduleEntry[][]
}

/** An absence, or a shift with its posts. */
export type ScheduleEntry =
  { text: string; mark: true } | { text: string; mark?: false; small?: string }

/** The staff schedule: a row for each person, a column for each day. */
export function printScheduleGrid(
  schedule: ScheduleGridDoc,
  printLabel?: string,
  openedWindow?: Window | null,
) {
  const { title, subtitle, status, statusWarn, legend, printed } = schedule
  const body = [
    titleLines(title, subtitle),
    `<p class="st${statusWarn ? ' warn' : ''}">${escapeHtml(status)}</p>`,
    gridHtml(schedule),
    legend ? `<p class="foot">${escapeHtml(legend)}</p>` : '',
    `<p class="foot">${escapeHtml(printed)}</p>`,
  ]
  openPrintable(
    title,
    body.join(''),
    baseDocumentStyle + scheduleGridStyle,
    printLabel,
    openedWindow,
  )
}

function gridHtml({ compact, personHeader, hoursHeader, days, rows, open }: ScheduleGridDoc) {
  const people = rows.map(({ name, sub, reserve, hours, cells }) =>
    rowHtml(reserve ? 'reserve' : '', personHtml(name, sub), daysHtml(cells, days), hours),
  )
  const uncovered = open && rowHtml('open', personHtml(open.label), daysHtml(open.cells))
  return [
    `<table class="gr${compact ? ' compact' : ''}"><thead><tr>`,
    `<th class="person">${escapeHtml(personHeader)}</th>`,
    ...days.map(dayHeader),
    `<th class="hours">${escapeHtml(hoursHeader)}</th></tr></thead>`,
    `<tbody>${people.join('')}${uncovered ?? ''}</tbody></table>`,
  ].join('')
}

function dayHeader({ label, sub, note, title, dim }: ScheduleDay): string {
  return [
    `<th${dim ? ' class="dim"' : ''}${title ? ` title="${escapeHtml(title)}"` : ''}>`,
    `<span class="weekday">${escapeHtml(label)}</span><span>${escapeHtml(sub)}</span>`,
    note ? `<span class="holiday">${escapeHtml(note)}</span>` : '',
    '</th>',
  ].join('')
}

function rowHtml(kind: string, person: string, days: string, hours = ''): string {
  const cells = `<td class="person">${person}</td>${days}<td class="hours">${escapeHtml(hours)}</td>`
  return `<tr${kind ? ` class="${kind}"` : ''}>${cells}</tr>`
}

function personHtml(name: string, sub?: string): string {
  return `<b>${escapeHtml(name)}</b>${sub ? `<small>${escapeHtml(sub)}</small>` : ''}`
}

/** Without `days` no column is grey: uncovered shifts count on every day. */
function daysHtml(cells: ScheduleEntry[][], days: ScheduleDay[] = []): string {
  return cells
    .map((entries, day) => {
      const content = entries.map((entry) => `<span class="entry">${entryHtml(entry)}</span>`)
      return `<td${days[day]?.dim ? ' class="dim"' : ''}>${content.join('')}</td>`
    })
    .join('')
}

function entryHtml(entry: ScheduleEntry): string {
  if (entry.mark) return `<i>${escapeHtml(entry.text)}</i>`
  const posts = entry.small ? `<small>${escapeHtml(entry.small)}</small>` : ''
  return `<b>${escapeHtml(entry.text)}</b>${posts}`
}
