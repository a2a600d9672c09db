import { registerPlugin, type PluginListenerHandle } from '@capacitor/core'
import { isNative } from '@/core/api/device'

/** An alert as it travels between the page and the phone shell: everything in words. */
export type WakePayload = Record<string, string>

/** What the phone says of its owner's consent, such as "granted" or "denied". */
type Permission = string

interface MorentaWakePlugin {
  setup(options: { names: Record<string, string>; description: string }): Promise<void>
  checkPermissions(): Promise<{ notifications?: Permission }>
  requestPermissions(): Promise<{ notifications?: Permission }>
  token(): Promise<{ token?: string | null }>
  fullScreen(): Promise<{ allowed?: boolean }>
  openFullScreenSettings(): Promise<void>
  openAppSettings(): Promise<void>
  alert(payload: WakePayload): Promise<{ posted?: boolean }>
  ack(): Promise<void>
  pending(): Promise<{ alerts?: Partial<WakePayload>[] }>
  addListener(
    event: 'alert' | 'opened',
    handler: (payload: Partial<WakePayload> & { notice?: unknown }) => void,
  ): Promise<PluginListenerHandle>
}

const plugIn = registerPlugin<MorentaWakePlugin>('MorentaWake')
const unavailable: Permission = 'unavailable'

/**
 * The phone shell's own plug-in: it lights up a dark screen, rings, and takes what the server pushes
 * to this device. In a browser, and wherever it fails, each call gives its harmless answer.
 */
export const wakePlugin = {
  setup: (names: Record<string, string>, description: string) =>
    ask(() => plugIn.setup({ names, description }), undefined),
  permission: () => ask(async () => (await plugIn.checkPermissions()).notifications, unavailable),
  requestPermission: () =>
    ask(async () => (await plugIn.requestPermissions()).notifications, unavailable),
  /** Under which the server reaches this device. */
  token: () => ask<string | null>(async () => (await plugIn.token()).token, null),
  /** Whether an alert may light up the screen. */
  fullScreen: () => ask(async () => (await plugIn.fullScreen()).allowed, false),
  openFullScreenSettings: () => ask(() => plugIn.openFullScreenSettings(), undefined),
  openAppSettings: () => ask(() => plugIn.openAppSettings(), undefined),
  alert: (payload: WakePayload) => ask(async () => (await plugIn.alert(payload)).posted, false),
  /** Somebody has seen the alerts. */
  ack: () => ask(() => plugIn.ack(), undefined),
  /** What came while nobody listened, and hasn't been seen. */
  pending: () => ask<Partial<WakePayload>[]>(async () => (await plugIn.pending()).alerts, []),
  on: (...listener: Parameters<MorentaWakePlugin['addListener']>) =>
    ask<PluginListenerHandle | null>(() => plugIn.addListener(...listener), null),
}

async function ask<Answer>(
  question: () => Promise<Answer | null | undefined>,
  otherwise: Answer,
): Promise<Answer> {
  if (!isNative()) return otherwise
  try {
    return (await question()) ?? otherwise
  } catch {
    return otherwise
  }
}
