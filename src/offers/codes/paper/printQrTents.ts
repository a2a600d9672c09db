import { escapeHtml } from '@/device/print/documentText'
import { openPrintable } from '@/device/print/openPrintable'
import tentStyle from './tents.css?inline'

export const tentLayouts = ['a4-fold', 'a5-fold', 'single'] as const
export type TentLayout = (typeof tentLayouts)[number]

/** The card of one table. */
export interface QrTent {
  label: string
  room: string
  /** The code's picture as an address; empty on a card that is one picture. */
  dataUrl: string
  /** A finished picture of the whole card. */
  imageUrl?: string
}

interface TentOptions {
  foldLabel?: string
  printLabel?: string
  /** Opened inside the tap. */
  win?: Window | null
}

/**
 * Browsers know no paper called A6, and print on their usual one where they don't know the name:
 * its size stands there in numbers.
 */
const paper: Record<TentLayout, string> = {
  'a4-fold': 'A4 portrait',
  'a5-fold': 'A5 landscape',
  single: '105mm 148mm',
}

/** What the sheets of each layout look like. */
export const qrTentStyles = Object.fromEntries(
  tentLayouts.map((layout) => [
    layout,
    `${tentStyle}\n@page { size: ${paper[layout]}; margin: 0 }`,
  ]),
) as Record<TentLayout, string>

/** Cards that stand on the tables and carry their codes, to be cut and folded. */
export function printQrTents(
  venueName: string,
  tents: readonly QrTent[],
  callLines: readonly string[],
  layout: TentLayout = 'a4-fold',
  { foldLabel, printLabel, win }: TentOptions = {},
) {
  const call = callHtml(callLines)
  const panels = tents.map(
    (tent) =>
      (turned = false) =>
        panelHtml(tent, venueName, call, turned),
  )
  const sheets = sheetsOf[layout](panels, escapeHtml(foldLabel || 'zegnij · fold'))
  const body = sheets.map((columns) => `<section class="sheet ${layout}">${columns}</section>`)
  openPrintable(venueName || 'QR', body.join('\n'), qrTentStyles[layout], printLabel, win)
}

/** One face of a card, upright or turned for the other side of the fold. */
type Panel = (turned?: boolean) => string

const column = (content: string, line = false) =>
  `<div class="column${line ? ' line' : ''}">${content}</div>`

const sheetsOf: Record<TentLayout, (panels: Panel[], fold: string) => string[]> = {
  single: (panels) => panels.map((panel) => column(panel())),
  'a5-fold': (panels) => panels.map((panel) => column(panel()) + column(panel(), true)),
  'a4-fold': (panels, fold) => {
    const card = (panel?: Panel) =>
      panel ? `${panel(true)}<div class="fold">${fold}</div>${panel()}` : ''
    return panels.flatMap((panel, index) =>
      index % 2 ? [] : [column(card(panel)) + column(card(panels[index + 1]), true)],
    )
  },
}

function panelHtml(
  { label, room, dataUrl, imageUrl }: QrTent,
  venueName: string,
  call: string,
  turned: boolean,
): string {
  const side = turned ? ' turned' : ''
  if (imageUrl) {
    return `<div class="panel photo${side}"><img src="${escapeHtml(imageUrl)}" alt=""></div>`
  }
  return [
    `<div class="panel${side}">`,
    venueName && `<div class="venue">${escapeHtml(venueName)}</div>`,
    `<div class="label">${escapeHtml(label || '—')}</div>`,
    `<div class="room">${escapeHtml(room)}</div>`,
    `<img class="code" src="${escapeHtml(dataUrl)}" alt="">`,
    call,
    '</div>',
  ].join('')
}

function callHtml(lines: readonly string[]): string {
  const [first, ...others] = new Set(lines.map((line) => line.trim()).filter(Boolean))
  if (!first) return ''
  const further = others.map((line) => `<small>${escapeHtml(line)}</small>`)
  return `<div class="call">${escapeHtml(first)}${further.join('')}</div>`
}
