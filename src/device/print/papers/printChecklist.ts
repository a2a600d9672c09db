/*
 * Turns groups of items into lists with a box before each item and hands the HTML to
 * `openPrintable`. A group without items is dropped together with its heading.
 */
import { sectionHeading, titleLines } from '../documentBody'
import type { ShareOption } from '../documentPage'
import { baseDocumentStyle } from '../documentStyle'
import { escapeHtml } from '../documentText'
import { openPrintable } from '../openPrintable'

interface ChecklistGroup {
  heading: string
  /** Printed after the heading. */
  count?: number
  items: ChecklistItem[]
}

export interface ChecklistItem {
  name: string
  /** A second line under the name. */
  sub?: string
  qty?: string
  /** Prints the item in red. */
  critical?: boolean
}

/** Things to tick off on paper: what to buy, what to prepare. */
export function printChecklist(
  title: string,
  subtitle: string | undefined,
  groups: ChecklistGroup[],
  printLabel?: string,
  share?: ShareOption,
) {
  // `count` is passed on as given and never worked out from the items: without it the heading
  // stands alone.
  const lists = groups
    .filter(({ items }) => items.length)
    .map(
      ({ heading, count, items }) =>
        `${sectionHeading(heading, count)}<ul class="cl">${items.map(itemHtml).join('')}</ul>`,
    )
  // No window can be handed over here, so in a browser this has to be called while a tap is
  // handled.
  openPrintable(
    title,
    titleLines(title, subtitle) + lists.join(''),
    baseDocumentStyle,
    printLabel,
    null,
    share,
  )
}

/**
 * The second line sits inside the name's span; an empty `sub` or `qty` leaves no element behind.
 */
function itemHtml({ name, sub, qty, critical }: ChecklistItem): string {
  return [
    `<li${critical ? ' class="crit"' : ''}><span class="box"></span>`,
    `<span class="nm">${escapeHtml(name)}`,
    sub ? `<span class="sub2">${escapeHtml(sub)}</span>` : '',
    '</span>',
    qty ? `<span class="qty">${escapeHtml(qty)}</span>` : '',
    '</li>',
  ].join('')
}
