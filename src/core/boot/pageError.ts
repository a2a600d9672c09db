import { shallowRef } from 'vue'
import type { Router } from 'vue-router'
import { ApiError } from '../api/errors'
import { renewOutdatedPage } from './outdatedPage'

export interface PageError {
  statusCode?: number
  message?: string
}

/** Why a page could not be shown; null while all is well. */
export const pageError = shallowRef<PageError | null>(null)

/** What the browser says of a file that it couldn't fetch helps nobody. Fixed, as no label may be there. */
const notLoaded = 'Nie udało się otworzyć tej strony. Sprawdź internet i spróbuj jeszcze raz.'

/** A page that cannot be loaded gives way to the error page instead of an empty screen. */
export function catchPageErrors(router: Router) {
  router.onError((error: unknown, { fullPath }) => {
    if (error instanceof ApiError) {
      pageError.value = { statusCode: error.statusCode, message: error.message }
      return
    }
    pageError.value = { message: notLoaded }
    void renewOutdatedPage(fullPath)
  })
}
