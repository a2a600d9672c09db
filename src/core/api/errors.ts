/** The failure of a request: what the server refused, or that no answer came. */
export class ApiError extends Error {
  override readonly name = 'ApiError'

  constructor(
    /** The reply's status; 0 when no answer came, 423 when the device itself refused the write. */
    readonly statusCode: number,
    /** The server's error code or sentence. */
    message: string,
    /** Details of the refusal, such as the current record of a conflict. */
    readonly data: unknown = null,
    cause?: unknown,
  ) {
    super(message, cause === undefined ? undefined : { cause })
  }
}

/**
 * What people read when the server said nothing, in a failure as in the bar that tells of it. Label
 * keys, so that it is a sentence in their own language.
 */
export const noAnswerCodes = {
  offline: 'SRV_OFFLINE_TITLE',
  silent: 'SRV_DOWN_TITLE',
} as const

/**
 * The server itself did not answer: the network is down, or somebody else spoke in its place, such as
 * a gateway while it restarts. Nobody knows whether a write was performed.
 */
export function isNoAnswer(error: unknown): boolean {
  return error instanceof ApiError && error.statusCode === 0
}

/** Nobody answered, or the write is still being performed: it may or may not happen. */
export function outcomeUnknown(error: unknown): boolean {
  return (
    isNoAnswer(error) || (error instanceof ApiError && error.message === 'IDEMPOTENT_IN_PROGRESS')
  )
}

/** The session is not valid or not allowed to do this. */
export function isAuthError(error: unknown): error is ApiError {
  return error instanceof ApiError && (error.statusCode === 401 || error.statusCode === 403)
}

/** The venue is closed, which the frame shows by itself. */
export function isOutsideHours(error: unknown): boolean {
  return error instanceof ApiError && error.message === 'OUTSIDE_HOURS'
}
