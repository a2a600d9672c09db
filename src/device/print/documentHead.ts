import { escapeHtml } from './documentText'

export interface MetaLine {
  label: string
  value: string
}

/** Title at the left, number and date at the right. */
export function documentHead(title: string, meta: readonly MetaLine[]): string {
  const lines = meta.map(
    ({ label, value }) => `<div><b>${escapeHtml(label)}:</b> ${escapeHtml(value)}</div>`,
  )
  return `<div class="head"><h1>${escapeHtml(title)}</h1><div class="meta">${lines.join('')}</div></div>`
}

/** Buyer and seller, each in a box: caption, name, and what else is known. */
export interface DocumentParty {
  title: string
  /** The first one is the name. */
  lines: string[]
}

export function partyBoxes(parties: readonly DocumentParty[]): string {
  const boxes = parties.map(({ title, lines: [name = '', ...others] }) => {
    const rest = others.filter(Boolean).map((line) => `<div>${escapeHtml(line)}</div>`)
    const head = `<h2>${escapeHtml(title)}</h2><b>${escapeHtml(name)}</b>`
    return `<div class="party">${head}${rest.join('')}</div>`
  })
  return `<div class="parties">${boxes.join('')}</div>`
}
