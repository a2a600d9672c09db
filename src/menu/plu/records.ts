export interface FiscalCodeCategory {
  id: string
  name: string
  items: FiscalCodeItem[]
}

export interface FiscalCodeItem {
  id: string
  name: string
  /** Under which the venue's own till knows the dish. */
  fiscalCode: string | null
}
