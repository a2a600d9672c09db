import { addMarker } from './markAddedFractions'

/** What was said in small letters and one blank apart, with fractions as decimals. */
export function plainWords(text: string): string {
  const written = text
    .toLowerCase()
    // A Turkish capital İ leaves its dot behind.
    .replaceAll('\u0307', '')
    .replace(/(\d+)\s+([13])\/([24])(?![\d/])/g, (_, whole: string, part: string, parts: string) =>
      String(Number(whole) + Number(part) / Number(parts)),
    )
    .replace(/(?<![\d.,/])([13])\/([24])(?![\d/])/g, (_, part: string, parts: string) =>
      String(Number(part) / Number(parts)),
    )
    .replace(/(?<=\d)\s*(?=[½¼¾])/g, ` ${addMarker} `)
    .replace(/[½¼¾]/g, ' $& ')
    .replace(/quatre-(?=vingt)/g, 'quatre')
    .replace(/(?<=\p{L})-(?=\p{L})/gu, ' ')
  return joinThousands(singleSpaced(written))
}

export function singleSpaced(text: string): string {
  return text.replace(/\s+/g, ' ').trim()
}

/** "1 200" is one figure, also before a unit. */
function joinThousands(text: string): string {
  return text.replace(/(?<![\d.,])\d{1,3}(?: \d{3})+(?!\d)/g, (figure) =>
    figure.replaceAll(' ', ''),
  )
}
