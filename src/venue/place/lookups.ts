/** What the register of companies says about a tax number. */
export interface CompanyLookup {
  name: string
  regon?: string
  krs?: string
  /** "active" pays VAT; anything else is the register's own word. */
  vatStatus: string
  /** One line, such as "ul. Prosta 1, lok. 5, 00-838 Warszawa". */
  address: string
}

/** Where an address is, in degrees. */
export interface GeocodeResult {
  /** "ok", "unavailable", or another word when there is no such place. */
  status: string
  lat?: number
  lng?: number
}
