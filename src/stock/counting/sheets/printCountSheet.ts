/*
 * Builds the HTML of a count sheet and passes it to openPrintable together with both stylesheets.
 * The head and an optional note come first, then a table for each group that has lines. Heading
 * and goods go through the same row function, so a blind sheet loses the theoretical column in
 * both and the columns stay aligned.
 */
import businessPaperStyle from '../../../device/print/businessPaper.css?inline'
import countSheetStyle from './countSheet.css?inline'
import { documentHead, type MetaLine } from '../../../device/print/documentHead'
import { escapeHtml } from '../../../device/print/documentText'
import { openPrintable } from '../../../device/print/openPrintable'

export interface CountSheetDoc {
  title: string
  meta: MetaLine[]
  /** Whoever counts isn't told what ought to be there. */
  blind: boolean
  note?: string
  /** The columns' headings. */
  head: { lp: string; name: string; unit: string; theoretical: string; counted: string }
  groups: { heading: string; lines: CountSheetDocLine[] }[]
}

interface CountSheetDocLine {
  seq: number
  name: string
  unit: string
  theoretical: string
}

/** A list of goods with an empty box for each count. */
export function printCountSheet(doc: CountSheetDoc, openedWindow?: Window | null) {
  const { title, meta, note, groups } = doc
  // A group without lines would leave a heading over an empty table. What linesTable returns is
  // finished markup, and escaping it again would print the tags as text.
  const tables = groups
    .filter(({ lines }) => lines.length)
    .map(({ heading, lines }) => `<h2>${escapeHtml(heading)}</h2>${linesTable(doc, lines)}`)
  openPrintable(
    title,
    [
      documentHead(title, meta),
      note ? `<p class="note">${escapeHtml(note)}</p>` : '',
      ...tables,
    ].join(''),
    businessPaperStyle + countSheetStyle,
    undefined,
    openedWindow,
  )
}

function linesTable({ head, blind }: CountSheetDoc, lines: readonly CountSheetDocLine[]): string {
  // Each text is escaped here, since a name with "<" in it would otherwise break the table.
  const row = (
    tag: 'th' | 'td',
    lp: string | number,
    cells: Omit<CountSheetDocLine, 'seq'>,
    counted: string,
  ) =>
    [
      `<tr><${tag} class="seq">${escapeHtml(lp)}</${tag}><${tag}>${escapeHtml(cells.name)}</${tag}>`,
      `<${tag} class="unit">${escapeHtml(cells.unit)}</${tag}>`,
      blind ? '' : `<${tag} class="theoretical">${escapeHtml(cells.theoretical)}</${tag}>`,
      `<${tag} class="counted">${escapeHtml(counted)}</${tag}></tr>`,
    ].join('')
  // The last cell stays empty for the handwritten count.
  const body = lines.map((line) => row('td', line.seq, line, ''))
  // The headings bear the same keys as a line's texts, so head itself serves as the cells; only lp
  // takes the place of seq.
  const heading = row('th', head.lp, head, head.counted)
  return `<table><thead>${heading}</thead><tbody>${body.join('')}</tbody></table>`
}
