/** The sheet that a document is printed on, as it lies before the reader, and its one margin. */
export interface PageOptions {
  widthMm: number
  heightMm: number
  marginMm: number
}

/** Width and height of the upright sheets, in millimetres. */
const paperSizes: Record<string, [number, number]> = {
  a3: [297, 420],
  a4: [210, 297],
  a5: [148, 210],
  a6: [105, 148],
}

/**
 * The page that a style sheet asks for: the phone's print service doesn't read `@page` itself. Where
 * several rules speak, the last one holds for what it names.
 */
export function parsePageRule(style: string): PageOptions {
  let [width, height] = [210, 297]
  let marginMm = 12
  let landscape = false
  for (const [, rule = ''] of style.matchAll(/@page\s*\{([^}]*)\}/g)) {
    const size = /(?:^|;)\s*size\s*:([^;]*)/i.exec(rule)?.[1]?.trim().toLowerCase()
    if (size !== undefined) {
      const words = size.split(/\s+/)
      const sheet = sheetOf(size) ?? paperSizes[words[0] ?? '']
      if (sheet) [width, height] = sheet
      landscape = words.includes('landscape')
    }
    const margin = /(?:^|;)\s*margin\s*:\s*(\d*\.?\d+)(?:mm)?\s*(?:;|$)/i.exec(rule)?.[1]
    if (margin !== undefined) marginMm = Number(margin)
  }
  return landscape && width < height
    ? { widthMm: height, heightMm: width, marginMm }
    : { widthMm: width, heightMm: height, marginMm }
}

/** "105mm 148mm". */
function sheetOf(size: string): [number, number] | undefined {
  const lengths = /^(\d*\.?\d+)mm\s+(\d*\.?\d+)mm$/.exec(size)
  return lengths ? [Number(lengths[1]), Number(lengths[2])] : undefined
}
