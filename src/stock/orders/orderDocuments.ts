/*
 * Turns the print data of an order into the texts of a printable document; nothing is loaded or
 * printed here. Both kinds of paper share the party boxes, the column heads and the line layout,
 * and each passes in its own `Writing` for amounts. The order of one venue lists its goods
 * directly and adds notes on minimum value, delivery and old prices. The group order leaves the
 * main list empty and puts the goods into one section per delivery address, each with its
 * subtotal.
 */
import { fillText } from '@/core/i18n/fillText'
import { dateFormat, numberFormat } from '@/core/i18n/formatters'
import type { Labels } from '@/core/i18n/labels'
import { formatMoney, formatNumber } from '@/core/i18n/numbers'
import type { DocumentParty as PartyBox } from '@/device/print/documentHead'
import type { OrderDocLine, PurchaseOrderDoc } from '@/stock/orders/printPurchaseOrder'
import { packageUnitLabel } from '../unitLabels'
import {
  deliveryDayNames,
  deliveryDayText,
  deviceLanguage,
  isLegacyLinePrice,
  productNameDiffers,
} from './orderTexts'
import type { DocumentParty, PurchaseOrderLine, PurchaseOrderPrintData } from './records'

/** How one document writes its amounts. */
interface Writing {
  /**
   * Lets `docLine` serve both papers, although they format numbers differently.
   */
  money(amount: number): string
  quantity(amount: number): string
}

/**
 * Trims the parts and drops null, undefined and blank ones, since `flatMap` dissolves an empty
 * array: `[' a ', '', null]` becomes `['a']`. Callers can therefore pass optional fields without
 * checking them.
 */
function written(parts: readonly (string | null | undefined)[]): string[] {
  return parts.flatMap((part) => part?.trim() || [])
}

function town({ postalCode, city }: DocumentParty): string {
  return written([postalCode, city]).join(' ')
}

/**
 * The default for `name` also applies when undefined is passed, so a caller can hand over a
 * replacement or undefined and still get the legal name, or else the plain one.
 */
function partyBox(
  labels: Labels,
  title: string,
  party: DocumentParty | null,
  name = party?.legalName || party?.name,
): PartyBox {
  if (!party) return { title, lines: ['—'] }
  const { street, nip, contactName, phone, email } = party
  // The label is joined on only where there is a value; otherwise the empty value itself is passed
  // on and `written` drops it.
  const numbers = [nip && `${labels.SUPPLIER_NIP}: ${nip}`, contactName]
  const contact = [phone && `${labels.PO_DOC_PHONE} ${phone}`, email]
  return { title, lines: written([name, street, town(party), ...numbers, ...contact]) }
}

function frame(labels: Labels) {
  return {
    head: {
      item: labels.PO_DOC_ITEM,
      qty: labels.PO_DOC_QTY,
      price: `${labels.PO_DOC_UNIT_PRICE} (${labels.PRICE_NET})`,
      total: `${labels.PO_DOC_VALUE} (${labels.PRICE_NET})`,
    },
    totalLabel: `${labels.PO_DOC_TOTAL} ${labels.PRICE_NET}`,
  }
}

/**
 * A missing price prints as a dash, but a price of 0 is printed as an amount. The total is a dash
 * unless it is above 0.
 */
function docLine(
  labels: Labels,
  { money, quantity }: Writing,
  line: PurchaseOrderLine,
  marksOldPrices: boolean,
): OrderDocLine {
  const { name, productName, unit, orderAmount, unitPrice, lineTotal, packs, packLabel } = line
  const { contentPerUnit, contentUnit } = line
  const unitText = packageUnitLabel(labels, unit)
  // Says what one unit holds, such as "1 worek = 5 kg"; a content of 0 or none leaves it out.
  const content =
    contentPerUnit &&
    `1 ${unitText} = ${quantity(contentPerUnit)} ${packageUnitLabel(labels, contentUnit)}`
  const details = [
    productNameDiffers(line) ? productName : '',
    content || '',
    packs && packLabel ? `${packs} × ${packLabel}` : '',
  ]
  // The asterisk needs its explanation at the foot of the paper, so it is set only for the caller
  // that adds that note.
  const mark = marksOldPrices && isLegacyLinePrice(line) ? ' *' : ''
  return {
    name,
    sku: written(details).join(' · '),
    qty: `${quantity(orderAmount)} ${unitText}`,
    price: typeof unitPrice === 'number' ? `${money(unitPrice)}${mark}` : '—',
    total: lineTotal > 0 ? money(lineTotal) : '—',
  }
}

/** The paper on which one venue's order reaches its supplier. */
export function purchaseOrderDocFrom(
  labels: Labels,
  data: PurchaseOrderPrintData,
): PurchaseOrderDoc {
  const { order, buyer, supplier, lines, totalValue, currencySymbol } = data
  const language = deviceLanguage()
  // Both limits are 2, so 3 is written as 3,00 in Polish and not as 3.
  const decimals = { minimumFractionDigits: 2, maximumFractionDigits: 2 }
  const writing: Writing = {
    money: (amount) => `${numberFormat(language, decimals).format(amount)} ${currencySymbol}`,
    quantity: (amount) => numberFormat(language, { maximumFractionDigits: 3 }).format(amount),
  }
  // An order that hasn't been sent yet carries the current date.
  const date = order?.sentAt ? new Date(order.sentAt) : new Date()
  const supplierName = supplier?.isSelfPurchase ? labels.SUPPLIER_SELF_PURCHASE : undefined
  const days = deliveryDayNames(supplier?.deliveryDays)
  // Conditions that don't hold leave falsy entries, which are filtered out at the end. The
  // sequence here is the sequence of the notes.
  const notes = [
    data.belowMin && {
      text: fillText(labels.PO_DOC_MIN_NOTE, { '{min}': writing.money(data.minOrderValue ?? 0) }),
      warn: true,
    },
    days && { text: fillText(labels.PO_DOC_DELIVERY, { '{days}': days }) },
    data.expectedDelivery && {
      text: fillText(labels.PO_DOC_ETA, { '{date}': deliveryDayText(data.expectedDelivery) }),
    },
    lines.some(isLegacyLinePrice) && { text: labels.PO_DOC_LEGACY_NOTE },
    { text: labels.PO_DOC_FOOTER },
  ]
  return {
    title: labels.PO_DOC_TITLE,
    meta: [
      { label: labels.PO_DOC_NO, value: order?.ref ?? '' },
      { label: labels.PO_DOC_DATE, value: dateFormat(language, {}).format(date) },
    ],
    buyer: partyBox(labels, labels.PO_DOC_BUYER, buyer),
    supplier: partyBox(labels, labels.PO_DOC_SUPPLIER, supplier, supplierName),
    ...frame(labels),
    lines: lines.map((line) => docLine(labels, writing, line, true)),
    total: writing.money(totalValue),
    notes: notes.filter((note) => !!note),
  }
}

/** One paper for several venues, with the goods of each address by themselves. */
export function groupOrderDocFrom(
  labels: Labels,
  data: PurchaseOrderPrintData,
  language: string,
): PurchaseOrderDoc {
  const { group, buyer, supplier, sections = [], totalValue, currencySymbol } = data
  const writing: Writing = {
    money: (amount) => formatMoney(amount, currencySymbol),
    quantity: (amount) => formatNumber(amount, { max: 3 }),
  }
  // Compares tax numbers by their digits, so "12-34" equals "1234"; a missing number counts as
  // empty.
  const digits = (nip: string | null | undefined) => (nip ?? '').replace(/\D/g, '')
  // One company whose number differs from the buyer's is enough: then each section with a company
  // names its invoice recipient, including those that match the buyer.
  const isInvoicedApart = sections.some(
    ({ company }) => company && digits(company.nip) !== digits(buyer?.nip),
  )
  const invoiceTo = (company: DocumentParty) => {
    const { legalName, nip, street } = company
    const address = written([street, town(company)]).join(', ')
    const parts = written([legalName, nip && `${labels.SUPPLIER_NIP}: ${nip}`, address])
    return fillText(labels.GO_DOC_INVOICE_TO, { '%s': parts.join(' · ') })
  }
  return {
    title: labels.GO_DOC_TITLE,
    meta: [
      { label: labels.PO_DOC_NO, value: group?.ref ?? '' },
      {
        label: labels.PO_DOC_DATE,
        value: dateFormat(language, {}).format(group ? new Date(group.createdAt) : new Date()),
      },
    ],
    buyer: partyBox(labels, labels.PO_DOC_BUYER, buyer),
    supplier: partyBox(labels, labels.PO_DOC_SUPPLIER, supplier),
    ...frame(labels),
    lines: [],
    sections: sections.map(({ venue, company, lines, totalValue: subtotal }) => ({
      heading: fillText(labels.GO_DOC_DELIVERY, { '%s': venue?.name ?? '' }),
      address: venue
        ? written([
            venue.street,
            town(venue),
            venue.phone && `${labels.PO_DOC_PHONE} ${venue.phone}`,
          ])
        : [],
      ...(company && isInvoicedApart && { invoiceTo: invoiceTo(company) }),
      lines: lines.map((line) => docLine(labels, writing, line, false)),
      subtotalLabel: `${labels.GO_DOC_SUBTOTAL} ${labels.PRICE_NET}`,
      subtotal: writing.money(subtotal),
    })),
    total: writing.money(totalValue),
    notes: [{ text: labels.PO_DOC_FOOTER }],
  }
}
