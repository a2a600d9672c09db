export interface CompanyAddress {
  street: string
  postalCode: string
  city: string
}

/** The register writes an address in one line: "ul. Prosta 1, lok. 5, 00-838 Warszawa". */
export function parseCompanyAddress(text: string): CompanyAddress {
  const line = text.trim()
  const [, street, postalCode, city] = /^(.*?),\s*(\d{2}-\d{3})\s+(\S.*)$/.exec(line) ?? []
  if (street === undefined || !postalCode || !city)
    return { street: line, postalCode: '', city: '' }
  return { street: street.trim(), postalCode, city }
}
