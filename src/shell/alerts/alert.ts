import type { RouteLocationRaw } from 'vue-router'
import type { NoticeOptions } from '@/components/notices/notices'
import type { Labels } from '@/core/i18n/labels'
import { quoted } from '@/core/i18n/quoted'
import { useAuthStore } from '@/core/session/auth'
import type { VenueRole } from '@/core/session/roles'

/** Who may have to hear of it, and in which words. */
export interface Listener {
  labels: Labels
  role: VenueRole | null
  isPlatformAdmin: boolean
  /** May charge a guest who did not come. */
  mayMarkNoShow: boolean
  /** The venue's time zone. */
  zone: string
  go(to: RouteLocationRaw): void
}

export interface Alert extends Omit<NoticeOptions, 'text'> {
  /** Without a text it is only spoken. */
  text?: NoticeOptions['text']
  /** What a device that reads alerts aloud says. */
  speech?: { text: string; lang?: string }
}

/** What an event means to this person; nothing when it is for others. */
export type AlertOf<Detail> = (detail: Partial<Detail>, listener: Listener) => Alert | null

export const atTables: readonly (VenueRole | null)[] = ['owner', 'manager', 'waiter', 'bar']

/** "Nowa rezerwacja · 4 · Sala główna — zanieś tabliczkę" */
export function alertLine(
  title: string,
  parts: readonly (string | null | undefined)[],
  advice = '',
): string {
  const line = [title, ...parts].filter(Boolean).join(' · ')
  return advice ? `${line} — ${advice}` : line
}

const longestName = 40

/** Guests write their names themselves: it has to show where theirs ends and the alert goes on. */
export function guestCalled(name = ''): string {
  const letters = [...name.replaceAll(/["„”“«»]/g, '').trim()]
  if (!letters.length) return ''
  const rest = letters.length > longestName ? '…' : ''
  return quoted(letters.slice(0, longestName).join('') + rest, useAuthStore().language)
}
