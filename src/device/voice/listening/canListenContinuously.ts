import { isNative } from '@/core/api/device'

/**
 * Whether the recogniser goes on through the pauses of a long text. Phones and tablets stop after
 * each sentence.
 */
export function canListenContinuously(): boolean {
  if (typeof navigator === 'undefined' || isNative()) return false
  const { userAgent, maxTouchPoints } = navigator
  // A tablet that passes itself off as a desktop Macintosh gives itself away by its touch screen.
  const hiddenTablet = userAgent.includes('Macintosh') && maxTouchPoints > 1
  return !hiddenTablet && !/Android|iPhone|iPad|iPod/.test(userAgent)
}
