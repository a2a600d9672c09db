import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { defaultChannels, loadVenueChannels, resetVenueChannels } from '@/core/session/channels'
import { lastKnown } from '@/core/session/lastKnown'

/** The printer is given up for now: receipts are punched by hand on a backup till. */
interface EmergencyMode {
  on: boolean
  /** Who decided so. */
  byName: string | null
}

const mode = lastKnown<EmergencyMode>(async () => {
  const channels = await loadVenueChannels()
  if (channels === defaultChannels) throw new Error('The server did not answer')
  return { on: channels.fiscalEmergency, byName: channels.fiscalEmergencyBy }
})

export const emergencyMode = mode.state
export const loadEmergencyMode = mode.load

/** Asks the server itself, since the venue's record may have been read before. */
export function reloadEmergencyMode() {
  resetVenueChannels()
  return mode.load()
}

/** Somebody in the venue has switched it. Who it was, only the venue's record says. */
export async function noteEmergencyMode(on: boolean) {
  const byName = (on && mode.state.value?.byName) || null
  await mode.change(() => Promise.resolve({ on, byName }))
  await reloadEmergencyMode()
}

export function switchEmergencyMode(on: boolean) {
  const switching = mode.change(() =>
    apiCall<EmergencyMode>('/venue/fiscal-emergency', { method: 'POST', body: { on } }),
  )
  return changeOrLook(switching, reloadEmergencyMode, () => mode.state.value?.on === on)
}
