/*
 * Builds the HTML of an order's paper from texts that are formatted beforehand, and hands it to
 * openPrintable with the joined styles. An order without sections becomes one table whose foot
 * carries the total. With sections, every address gets its own table and subtotal, and the grand
 * total follows below them. Both ways share the same table builder, so the columns match. Nothing
 * is calculated here: amounts and sums are printed as they arrive.
 */
import businessPaperStyle from '../../device/print/businessPaper.css?inline'
import {
  documentHead,
  partyBoxes,
  type DocumentParty,
  type MetaLine,
} from '../../device/print/documentHead'
import { escapeHtml } from '../../device/print/documentText'
import { openPrintable } from '../../device/print/openPrintable'
import purchaseOrderStyle from './purchaseOrder.css?inline'

export interface PurchaseOrderDoc {
  title: string
  meta: MetaLine[]
  buyer: DocumentParty
  supplier: DocumentParty
  /** The columns' headings. */
  head: { item: string; qty: string; price: string; total: string }
  lines: OrderDocLine[]
  /** Of an order for several venues, one for each address. */
  sections?: OrderDocSection[]
  totalLabel: string
  total: string
  notes: { text: string; warn?: boolean }[]
}

export interface OrderDocLine {
  name: string
  /** Small, under the name. */
  sku?: string
  qty: string
  price?: string
  total?: string
}

interface OrderDocSection {
  heading: string
  address: string[]
  invoiceTo?: string
  lines: OrderDocLine[]
  subtotalLabel: string
  subtotal: string
}

/** An order as it goes to the supplier. */
export function printPurchaseOrder(
  doc: PurchaseOrderDoc,
  printLabel?: string,
  openedWindow?: Window | null,
) {
  const { title, meta, buyer, supplier, lines, sections = [], totalLabel, total, notes } = doc
  // An empty list of sections counts as none. As soon as there is one section, the document's own
  // lines are not printed, so the goods have to stand in the sections.
  const goods = sections.length
    ? sections.map((section) => sectionHtml(doc, section)).join('') +
      `<div class="total"><span>${escapeHtml(totalLabel)}</span><span>${escapeHtml(total)}</span></div>`
    : goodsTable(doc, lines, totalLabel, total)
  const remarks = notes.map(
    ({ text, warn }) => `<p${warn ? ' class="warn"' : ''}>${escapeHtml(text)}</p>`,
  )
  openPrintable(
    title,
    [
      documentHead(title, meta),
      partyBoxes([buyer, supplier]),
      goods,
      remarks.length ? `<div class="notes">${remarks.join('')}</div>` : '',
    ].join(''),
    businessPaperStyle + purchaseOrderStyle,
    printLabel,
    openedWindow,
  )
}

/**
 * The whole document is passed along only because the table needs its column headings. An empty
 * address or a missing invoice text leaves out its paragraph, not just the words in it.
 */
function sectionHtml(doc: PurchaseOrderDoc, section: OrderDocSection): string {
  const { heading, address, invoiceTo, lines, subtotalLabel, subtotal } = section
  return [
    `<section><h2>${escapeHtml(heading)}</h2>`,
    address.length ? `<p>${escapeHtml(address.join(' · '))}</p>` : '',
    invoiceTo ? `<p class="invoice-to">${escapeHtml(invoiceTo)}</p>` : '',
    goodsTable(doc, lines, subtotalLabel, subtotal),
    '</section>',
  ].join('')
}

function goodsTable(
  { head }: PurchaseOrderDoc,
  lines: readonly OrderDocLine[],
  sumLabel: string,
  sum: string,
): string {
  // A missing price or total becomes an empty cell. Leaving the cell out would shift the following
  // numbers one column to the left.
  const number = (tag: 'th' | 'td', text = '') => `<${tag} class="num">${escapeHtml(text)}</${tag}>`
  const rows = lines.map(({ name, sku, qty, price, total }) => {
    const small = sku ? `<small>${escapeHtml(sku)}</small>` : ''
    const numbers = [qty, price, total].map((text) => number('td', text))
    return `<tr><td>${escapeHtml(name)}${small}</td>${numbers.join('')}</tr>`
  })
  const headings = [head.qty, head.price, head.total].map((text) => number('th', text))
  // The sum's label spans item, quantity and price, so 3 + 1 cells fill the four columns; another
  // column has to change this span as well.
  return [
    `<table><thead><tr><th>${escapeHtml(head.item)}</th>${headings.join('')}</tr></thead>`,
    `<tbody>${rows.join('')}</tbody>`,
    `<tfoot><tr><td colspan="3">${escapeHtml(sumLabel)}</td>${number('td', sum)}</tr></tfoot></table>`,
  ].join('')
}
