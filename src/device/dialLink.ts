/** Opens the dialler with a number, however people have written it. */
export function dialLink(phone: string): string {
  return `tel:${phone.replaceAll(/[^\d+]/g, '')}`
}
