/*
 * Packs text files into a password-protected ZIP in memory, one after another; closing the writer
 * yields the bytes.
 */
import { configure, TextReader, Uint8ArrayWriter, ZipWriter } from '@zip.js/zip.js'
import type { PackageFile } from './packageFiles.ts'

// Applies to the whole library: compression stays on the calling thread.
configure({ useWebWorkers: false })

/** The files in one that opens with the password only. */
export async function lockedZip(
  files: readonly PackageFile[],
  password: string,
): Promise<Uint8Array<ArrayBuffer>> {
  const archive = new ZipWriter(new Uint8ArrayWriter(), { password })
  for (const { name, text } of files) await archive.add(name, new TextReader(text))
  return new Uint8Array(await archive.close())
}
