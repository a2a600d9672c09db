import { labelText, type Labels } from '../i18n/labels'

/** The locked station view speaks for itself, and so does the sign-in page after an ended session. */
const spokenElsewhere = ['OPS_VIEW_LOCKED', 'UNAUTHORIZED']

/** The text to show for any failure. Empty when nothing is to be shown. */
export function errorText(labels: Labels, error: unknown): string {
  const code = error instanceof Error ? error.message : String(error)
  if (spokenElsewhere.includes(code)) return ''
  const key = labelOfSentence(code) ?? code
  const text = labelText(labels, key)
  return text === key ? code : text
}

/** A few refusals of the server are sentences instead of codes. */
function labelOfSentence(sentence: string): string | null {
  if (sentence.startsWith('Permission required')) return 'FORBIDDEN'
  switch (sentence) {
    case 'Platform admin access required':
    case 'Forbidden resource':
      return 'FORBIDDEN'
    case 'Invite not found or already used':
      return 'INVITE_INVALID'
    case 'Not an active member of this venue':
      return 'NOT_A_MEMBER'
    default:
      return null
  }
}
