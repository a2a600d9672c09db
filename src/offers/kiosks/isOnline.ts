import type { Kiosk } from './records'

/** Tablets report once a minute: two reports may get lost. */
const silence = 3 * 60_000

/** Whether the tablet was there at a moment (ms since the epoch). */
export function isOnline({ lastSeenAt }: Pick<Kiosk, 'lastSeenAt'>, at: number): boolean {
  return lastSeenAt !== null && at - Date.parse(lastSeenAt) < silence
}
