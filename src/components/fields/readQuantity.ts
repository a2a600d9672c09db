/**
 * The number with which a text begins, whatever follows it: "2,5 kg" is 2.5. A blank before three
 * digits groups them, as in "1 500". Null when the text doesn't begin with a number.
 */
export function readQuantity(text: string): number | null {
  const [number] = /^-?(\d{1,3}(\s\d{3})+(?!\d)|\d+)?([.,]\d+)?/.exec(text.trim()) ?? []
  return number && /\d/.test(number) ? Number(number.replace(/\s/g, '').replace(',', '.')) : null
}
