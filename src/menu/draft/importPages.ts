/*
 * Collects the pages of a printed menu and sends them to be read. withPages keeps the choice
 * within its limit, and readPages compresses the pages, posts them together and returns either the
 * menu or the key of a text that says why there is none. Callers tell the two apart by type, as
 * failures are not thrown.
 */
import { ApiError, noAnswerCodes } from '@/core/api/errors'
import { apiPostRaw } from '@/core/api/client'
import type { LabelKey } from '@/core/i18n/labels'
import { compressPhoto } from '@/media/compressPhoto'
import type { ImportedMenu, MenuImportResult } from './records'

export const mostPages = 8

const longestSide = 2000
const mostBytes = 2.5 * 1024 * 1024

const refusals: Readonly<Record<string, LabelKey>> = {
  not_a_menu: 'MENU_IMPORT_NOT_MENU',
  unreadable: 'MENU_IMPORT_UNREADABLE',
  empty: 'MENU_IMPORT_EMPTY_RESULT',
  ai_unconfigured: 'MENU_IMPORT_UNCONFIGURED',
}

/** The pages with those that were just picked, without any twice. */
export function withPages(chosen: readonly File[], picked: readonly File[]): File[] {
  const pages = [...chosen]
  for (const file of picked) {
    // The limit is checked for each file, so with seven pages chosen and three new ones picked,
    // the first gets in and the others are dropped silently.
    if (pages.length < mostPages && !pages.some((page) => isSameFile(page, file))) pages.push(file)
  }
  return pages
}

/**
 * Compares what the browser tells about the files, not their contents.
 */
function isSameFile(one: File, other: File): boolean {
  return (
    one.name === other.name && one.size === other.size && one.lastModified === other.lastModified
  )
}

/** The menu that the pages show, or the text that says why none was read. */
export async function readPages(pages: readonly File[]): Promise<ImportedMenu | LabelKey> {
  try {
    // The photos keep the order of the pages. One that can't be compressed makes the whole attempt
    // fail, and nothing is sent.
    const photos = await Promise.all(
      pages.map((page) => compressPhoto(page, longestSide, 0.82, { maxBytes: mostBytes })),
    )
    const form = new FormData()
    for (const photo of photos) form.append('files', photo, photo.name)
    const result = await apiPostRaw<MenuImportResult>('/menu/import', form)
    // A reason missing from the table gets the general text.
    return result.success === false ? (refusals[result.reason] ?? 'MENU_IMPORT_ERROR') : result
  } catch (error) {
    // Errors that don't come from the API are logged, because the text returned below wouldn't
    // reveal them.
    if (!(error instanceof ApiError)) console.error(error)
    // The pages aren't to blame.
    return navigator.onLine ? 'MENU_IMPORT_ERROR' : noAnswerCodes.offline
  }
}
