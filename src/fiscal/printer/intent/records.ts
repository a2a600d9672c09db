/** How the venue comes by something that prints receipts: "register" is a till with PLU codes. */
export type FiscalIntentKind = 'partner' | 'own' | 'register' | 'unknown'

export interface FiscalIntent {
  intent: FiscalIntentKind
  brand: string | null
  model: string | null
}

/** Whether a printer that somebody has can be used; none when none was named. */
export type PrinterVerdict = 'supported' | 'other_brand' | 'unknown_model'
