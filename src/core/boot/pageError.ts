import { ref, shallowRef } from 'vue'
import type { Router } from 'vue-router'
import { ApiError } from '../api/errors'
import { mayOpen } from '../session/guard'
import { renewOutdatedPage } from './outdatedPage'

export interface PageError {
  statusCode?: number
  message?: string
}

/** Why a page could not be shown; null while all is well. */
export const pageError = shallowRef<PageError | null>(null)

/** Counts the pages that couldn't be opened while another one went on standing there. */
export const unopenedPages = ref(0)

/** Counts the dialogs and other parts of a page that somebody wanted and that couldn't be fetched yet. */
export const missingParts = ref(0)

/** What the browser says of a file that it couldn't fetch helps nobody. Fixed, as no label may be there. */
const notLoaded = 'Nie udało się otworzyć tej strony. Sprawdź internet i spróbuj jeszcze raz.'

/**
 * A page that cannot be loaded gives way to the error page instead of an empty screen. Whoever is at
 * work on another page stays there, with everything that they have typed, and is told.
 */
export function catchPageErrors(router: Router) {
  router.onError((error: unknown, { fullPath }, from) => {
    const isRefused = error instanceof ApiError
    // A page that somebody has to leave must not stay: another person may be here by now, or nobody.
    if (from.meta.requiresAuth && mayOpen(from)) unopenedPages.value++
    else if (isRefused) pageError.value = { statusCode: error.statusCode, message: error.message }
    else pageError.value = { message: notLoaded }
    if (!isRefused) void renewOutdatedPage(fullPath)
  })
}
