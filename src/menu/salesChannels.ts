import type { SalesChannel } from '../core/session/channels'

/** A dish's exceptions to its category; a channel that is missing follows the category. */
export type ChannelOverrides = Partial<Record<SalesChannel, 'on' | 'off'>>

export function categoryChannelOn(
  channelsOff: readonly SalesChannel[] | undefined,
  channel: SalesChannel,
): boolean {
  return !channelsOff?.includes(channel)
}

export function itemChannelOn(
  overrides: ChannelOverrides | null | undefined,
  channelsOff: readonly SalesChannel[] | undefined,
  channel: SalesChannel,
): boolean {
  const exception = overrides?.[channel]
  return exception ? exception === 'on' : categoryChannelOn(channelsOff, channel)
}

/** Alcohol is sold to be drunk on the spot only. */
export function alcoholChannelLocked(isAlcohol: boolean, channel: SalesChannel): boolean {
  return isAlcohol && (channel === 'takeout' || channel === 'delivery')
}
