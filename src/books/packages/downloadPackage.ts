import { ApiError, noAnswerCodes } from '@/core/api/errors'
import { addressOf, bearerSession } from '@/core/api/server'
import { downloadFile } from '@/device/files/downloadFile'
import type { DataExport } from './records'

/**
 * Lets the browser keep a package. A file comes without the envelope of other answers, and without
 * their headers; only a session that has no cookies needs its token.
 */
export async function downloadPackage({ id, fileName }: Pick<DataExport, 'id' | 'fileName'>) {
  const session = bearerSession()
  const request: RequestInit = session
    ? { credentials: 'omit', headers: { Authorization: `Bearer ${session.token}` } }
    : { credentials: 'include' }
  const reply = await fetch(addressOf(`/venue/exports/${id}/download`), request).catch(
    (cause: unknown) => {
      throw new ApiError(0, noAnswerCodes.silent, null, cause)
    },
  )
  if (!reply.ok) throw new ApiError(reply.status, String(reply.status))
  downloadFile(await reply.blob(), fileName || 'dane.zip')
}
