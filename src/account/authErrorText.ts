/*
 * Turns a failed sign-in, registration or reset request into the text to show. A message that
 * looks like a code is looked up among the labels; any other message is shown as it came at
 * sign-in and registration, but replaced by a general text for a reset.
 */
import { ApiError } from '@/core/api/errors'
import { fillText } from '@/core/i18n/fillText'
import { labelText, type Labels } from '@/core/i18n/labels'

const serverCode = /^[A-Z][A-Z0-9_]*$/

/** What to tell somebody whose sign-in or registration failed. */
export function authErrorText(
  labels: Labels,
  error: unknown,
  fallback: 'LOGIN_ERROR' | 'REGISTER_ERROR',
  passwordMinLength: number,
): string {
  if (!(error instanceof ApiError)) return labels[fallback]
  const { message, statusCode } = error
  const ownText = message.startsWith('TRAIN_') || message === 'NAME_TAKEN_IN_VENUE'
  // Stands before the lookup, so a conflict reads as a taken address whatever its code, except for
  // the codes that have their own text.
  if (statusCode === 409 && !ownText) return labels.EMAIL_TAKEN
  if (!serverCode.test(message)) return message
  return fillText(labelText(labels, message), { '%n': String(passwordMinLength) })
}

/** What to tell somebody who asked for a reset link in vain. */
export function forgotErrorText(labels: Labels, error: unknown): string {
  if (!(error instanceof ApiError) || error.statusCode === 0) return labels.FORGOT_SEND_FAILED
  const { message, statusCode } = error
  if (statusCode < 500 && serverCode.test(message)) return labelText(labels, message)
  // Without a code, 404 counts as no such account, while 429 and 503 say nothing about the account
  // and give the general failure.
  const refused = statusCode >= 400 && statusCode < 500 && statusCode !== 429
  return refused ? labels.LOGIN_NO_ACCOUNT : labels.FORGOT_SEND_FAILED
}
