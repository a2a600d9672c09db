/*
 * Unpacks a password-protected zip of semicolon-separated texts into rows of cells by file name,
 * and reads one column of such rows as numbers.
 */
import { configure, TextWriter, Uint8ArrayReader, ZipReader } from '@zip.js/zip.js'

configure({ useWebWorkers: false })

/** The tables in a locked package by their files' names, without their headings. */
export async function unlocked(zip: Uint8Array, password: string) {
  const entries = await new ZipReader(new Uint8ArrayReader(zip), { password }).getEntries()
  const texts = entries.map(async (entry) => {
    const text = entry.directory ? '' : await entry.getData(new TextWriter())
    const rows = text
      .split('\r\n')
      .map((line) => line.split(';').map((cell) => cell.replaceAll('"', '')))
    // The first row is the heading; a directory, read as an empty text, ends up with no rows.
    return [entry.filename, rows.slice(1)] as const
  })
  return Object.fromEntries(await Promise.all(texts))
}

/**
 * A decimal comma becomes a point, so '12,5' gives 12.5; a missing cell gives NaN, missing rows an
 * empty list.
 */
export const numbers = (rows: string[][] = [], column: number) =>
  rows.map((cells) => Number(cells[column]?.replace(',', '.')))
