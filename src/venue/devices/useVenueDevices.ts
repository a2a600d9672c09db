import { ref } from 'vue'
import { showNotice } from '@/components/notices/notices'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { ApiError } from '@/core/api/errors'
import { errorText } from '@/core/api/errorText'
import { deleteRecord } from '@/core/api/deleteRecord'
import { deviceKey } from '@/core/api/device'
import { useBoardFailure } from '@/core/api/useBoardFailure'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels, type Labels } from '@/core/i18n/labels'
import { isAlike } from '@/core/keepUnchanged'
import type { VenueDevice } from '../records'

export type DeviceChange =
  | { label: string }
  | { type: VenueDevice['type'] }
  | { grantMinutes: number }
  | { grantUntilClose: true }

interface DeviceList {
  lockEnabled: boolean
  devices: readonly VenueDevice[]
}

function failureText(labels: Labels, failure: unknown): string {
  const isWrongCode = failure instanceof ApiError && failure.message === 'PAIRING_CODE_INVALID'
  return isWrongCode ? labels.DEV_CODE_INVALID : errorText(labels, failure)
}

/** What people decide about a device; the rest it tells itself. */
const setOf = ({ label, type, grantedUntil }: VenueDevice) => [label, type, grantedUntil]

/** The devices that have worked for the venue, and the lock that keeps strange ones out. */
export function useVenueDevices() {
  const labels = useLabels()
  const failing = useBoardFailure(failureText)
  const { answer, loading, failure, load, show } = useLiveAnswer(
    () => apiCall<DeviceList>('/venue/devices'),
    { failing },
  )
  /** Made here, to be typed on the device that is to belong to the venue. */
  const pairingCode = ref('')
  const pairing = ref(false)

  /** Whether the server has done it; where it doesn't say so, its list does. */
  async function attempt(
    action: () => Promise<unknown>,
    isMade: (now: DeviceList) => boolean = () => false,
  ): Promise<boolean> {
    failure.value = ''
    try {
      await changeOrLook(action(), load, () => !!answer.value && isMade(answer.value))
      return true
    } catch (error) {
      failing.refuse(error)
      return false
    }
  }

  function lock(enabled: boolean) {
    const request = async () => {
      await apiCall('/venue/device-lock', { method: 'PATCH', body: { enabled } })
      if (answer.value) show({ ...answer.value, lockEnabled: enabled })
    }
    return attempt(request, ({ lockEnabled }) => lockEnabled === enabled)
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
    const isPaired = await attempt(
      () => apiCall(path, { method: 'POST', body: code === undefined ? {} : { code } }),
      ({ devices }) =>
        devices.some((one) => one.deviceKey === deviceKey() && one.type === 'company'),
    )
    pairing.value = false
    if (isPaired) {
      showNotice({ text: labels.DEV_PAIRED_OK, color: 'success', timeout: 2500, low: true })
      await load()
    }
    return isPaired
  }

  async function change(device: VenueDevice, body: DeviceChange): Promise<boolean> {
    const { id } = device
    const isDone = await attempt(
      () => apiCall(`/venue/devices/${id}`, { method: 'PATCH', body }),
      ({ devices }) => devices.some((one) => one.id === id && !isAlike(setOf(one), setOf(device))),
    )
    if (isDone) await load()
    return isDone
  }

  async function remove({ id }: VenueDevice) {
    const isDone = await attempt(
      () => deleteRecord(`/venue/devices/${id}`),
      ({ devices }) => devices.every((one) => one.id !== id),
    )
    if (isDone) await load()
  }

  return {
    /** Nothing until they are known. */
    list: answer,
    loading,
    load,
    failure,
    pairingCode,
    pairing,
    lock,
    makeCode,
    pair,
    change,
    remove,
  }
}
