import { ApiError } from '@/core/api/errors'
import type { ReplyEnvelope } from '@/core/api/exchange'
import { noAnswer } from '@/core/api/http'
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
  downloadFile(
    await fileAt(addressOf(`/venue/exports/${id}/download`), request),
    fileName || 'dane.zip',
  )
}

async function fileAt(address: string, request: RequestInit): Promise<Blob> {
  try {
    const reply = await fetch(address, request)
    if (!reply.ok) throw await refusalOf(reply)
    return await reply.blob()
  } catch (cause) {
    throw cause instanceof ApiError ? cause : noAnswer(cause)
  }
}

/** The server's own word where it says one, else the status. */
async function refusalOf(reply: Response): Promise<ApiError> {
  const envelope = (await reply.json().catch(() => null)) as Partial<ReplyEnvelope> | null
  return new ApiError(reply.status, envelope?.error || String(reply.status))
}
