import type { VenueHardwareSettings } from '../../venue/records'

type PrinterModel = VenueHardwareSettings['fiscalPrinterModel']

/** The longest name that each fiscal printer takes. */
const fiscalNameLimits: Readonly<Record<PrinterModel, number>> = {
  novitus: 60,
  posnet: 80,
  posnet_emu: 56,
  elzab: 56,
}

export function fiscalNameLimit(model: PrinterModel | null | undefined): number {
  return fiscalNameLimits[model ?? 'posnet_emu'] ?? fiscalNameLimits.posnet_emu
}

/** Words that lead on to something that has been cut off. */
const danglingWord = /\s+(?:i|a|o|u|w|z|we|ze|na|do|od|po|lub|oraz|albo|and|or|with|&|\+)$/i
const danglingSign = /[\s,;:/\-–(]+$/

/** A dish's name as the receipt will have it, cut between words where that costs not too much. */
export function shortenForReceipt(name: string, limit: number): string {
  const whole = name.replace(/\s+/g, ' ').trim()
  if (whole.length <= limit) return whole
  const lastBlank = whole.lastIndexOf(' ', limit)
  const cut = whole.slice(0, lastBlank >= Math.ceil((limit * 2) / 3) ? lastBlank : limit)
  return withoutLooseEnd(cut) || whole.slice(0, limit)
}

function withoutLooseEnd(text: string): string {
  const shorter = text.replace(danglingSign, '').replace(danglingWord, '')
  return shorter === text ? text : withoutLooseEnd(shorter)
}
