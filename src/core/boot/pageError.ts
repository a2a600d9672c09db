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

/** A page that cannot be loaded gives way to the error page instead of an empty screen. */
export function catchPageErrors(router: Router) {
  router.onError((error: unknown, { fullPath }) => {
    const statusCode = error instanceof ApiError ? error.statusCode : undefined
    pageError.value = { statusCode, message: error instanceof Error ? error.message : undefined }
    if (statusCode === undefined) void renewOutdatedPage(fullPath)
  })
}
