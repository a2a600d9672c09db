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

/**
 * The dish's exceptions once a channel is switched on or off for it. What its category says anyway
 * is no exception, so that the dish follows when the category changes.
 */
export function setChannelOverride(
  overrides: ChannelOverrides | null | undefined,
  channelsOff: readonly SalesChannel[] | undefined,
  channel: SalesChannel,
  on: boolean,
): ChannelOverrides | null {
  const { [channel]: _, ...others } = overrides ?? {}
  const next: ChannelOverrides =
    on === categoryChannelOn(channelsOff, channel)
      ? others
      : { ...others, [channel]: on ? 'on' : 'off' }
  return Object.keys(next).length ? next : null
}
