import { ref, shallowRef } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { deleteRecord } from '@/core/api/deleteRecord'
import { useLabels } from '@/core/i18n/labels'
import type { VenueDevice } from '../records'

export type DeviceChange =
  | { label: string }
  | { type: VenueDevice['type'] }
  | { grantMinutes: number }
  | { grantUntilClose: true }

/** The devices that have worked for the venue, and the lock that keeps strange ones out. */
export function useVenueDevices() {
  const labels = useLabels()
  const lockEnabled = ref(false)
  const devices = shallowRef<VenueDevice[]>([])
  const loaded = ref(false)
  const loading = ref(false)
  const error = ref('')
  /** Made here, to be typed on the device that is to belong to the venue. */
  const pairingCode = ref('')
  const pairing = ref(false)

  async function load() {
    loading.value = true
    error.value = ''
    try {
      const reply = await apiCall<{ lockEnabled: boolean; devices: VenueDevice[] }>(
        '/venue/devices',
      )
      lockEnabled.value = reply.lockEnabled
      devices.value = reply.devices
      loaded.value = true
    } catch (failure) {
      error.value = errorText(labels, failure)
    } finally {
      loading.value = false
    }
  }

  /** Whether the server has done it. */
  async function attempt(action: () => Promise<unknown>): Promise<boolean> {
    error.value = ''
    try {
      await action()
      return true
    } catch (failure) {
      const isWrongCode = failure instanceof ApiError && failure.message === 'PAIRING_CODE_INVALID'
      error.value = isWrongCode ? labels.DEV_CODE_INVALID : errorText(labels, failure)
      return false
    }
  }

  function lock(enabled: boolean) {
    return attempt(async () => {
      await apiCall('/venue/device-lock', { method: 'PATCH', body: { enabled } })
      lockEnabled.value = enabled
    })
  }

  function makeCode() {
    return attempt(async () => {
      const { code } = await apiCall<{ code: string }>('/venue/devices/pairing-code', {
        method: 'POST',
        body: {},
      })
      pairingCode.value = code
    })
  }

  /** Makes the device in the owner's hand one of the venue's, with a code from elsewhere or without. */
  async function pair(code?: string): Promise<boolean> {
    if (pairing.value) return false
    pairing.value = true
    const path = code === undefined ? '/venue/devices/pair-current' : '/venue/devices/pair'
    const isPaired = await attempt(() =>
      apiCall(path, { method: 'POST', body: code === undefined ? {} : { code } }),
    )
    pairing.value = false
    if (isPaired) {
      showNotice({ text: labels.DEV_PAIRED_OK, color: 'success', timeout: 2500, low: true })
      await load()
    }
    return isPaired
  }

  async function change({ id }: VenueDevice, body: DeviceChange): Promise<boolean> {
    const isDone = await attempt(() => apiCall(`/venue/devices/${id}`, { method: 'PATCH', body }))
    if (isDone) await load()
    return isDone
  }

  async function remove({ id }: VenueDevice) {
    const isDone = await attempt(() => deleteRecord(`/venue/devices/${id}`))
    if (isDone) await load()
  }

  void load()
  return {
    lockEnabled,
    devices,
    loading,
    loaded,
    load,
    error,
    pairingCode,
    pairing,
    lock,
    makeCode,
    pair,
    change,
    remove,
  }
}
