import type { PrinterHealthAlert } from '../../records'

/** A picture in dots: each row begins with a new byte, whose highest bit is the dot furthest left. */
export interface PrinterBitmap {
  width: number
  height: number
  /** In base64; a set bit is black. */
  data: string
}

/** What the printer puts above and below each receipt. */
export interface PrinterGraphics {
  logo: PrinterBitmap | null
  footer: PrinterBitmap | null
}

/** The three lines beside the code under each receipt. */
export interface PosnetQrText {
  /** Missing while the venue has no words of its own. */
  lines?: string[]
  defaults: string[]
  /** The longest text of each line. */
  max: number[]
}

/** How much longer the printer can go on selling. */
export interface PrinterHealth {
  alerts: PrinterHealthAlert[]
  /** Missing until the printer was read for the first time. */
  readAt?: string
  protectedFreeKb?: number
  dailyReports?: number
  dailyReportsLimit?: number
  /** YYYY-MM. */
  fiscalMemoryEndsAround?: string
  ramResets?: number
  ramResetsLimit?: number
  nextInspection?: string
  /** The last reading failed. */
  error?: boolean
}
