import { isNative } from '@/core/api/device'

/** Whether people are likely to have a camera in their hand: phones and tablets, not desktops. */
export function canSnapPhoto(): boolean {
  return isNative() || (globalThis.matchMedia?.('(pointer: coarse)').matches ?? false)
}
