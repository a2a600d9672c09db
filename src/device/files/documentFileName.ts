/** "Faktura VAT RR 12/RR/2024" is kept as "Faktura-VAT-RR-12RR2024.pdf". */
export function documentFileName(title: string, extension: string): string {
  const name = title
    .replace(/[^\p{L}\p{N} _.-]/gu, '')
    .trim()
    .replace(/ +/g, '-')
  const short = [...name].slice(0, 60).join('')
  return `${/[\p{L}\p{N}]/u.test(short) ? short : 'dokument'}.${extension}`
}
