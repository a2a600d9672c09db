/*
 * Holds the form and the list of the venue's backup networks, which are read from one path and
 * changed by requests under it. A change shows the list that comes with its reply; when the reply
 * is lost, changeOrLook reads the list again and compares. A refusal because the venue has opened
 * sets locked, which canAdd obeys. The text for an outcome comes from checkMessage, and isKept
 * decides whether the fields are emptied.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useRemoval } from '@/components/editing/useRemoval'
import { changeOrLook } from '@/core/api/changeAndRead'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useLabels } from '@/core/i18n/labels'
import { checkMessage, isKept, type Message } from './checkText'
import type { AddedBackupWifi, BackupWifiState } from './records'

const path = '/venue/router/backup-wifi'
export const longestName = 32
export const longestKey = 63
const shortestKey = 8

/** The networks that keep receipts printing while the venue's own internet is down. */
export function useBackupWifi() {
  const labels = useLabels()
  const { answer: state, load, show } = useLiveAnswer(() => apiCall<BackupWifiState>(path))
  const name = ref('')
  const key = ref('')
  const showsKey = ref(false)
  const saving = ref(false)
  const message = shallowRef<Message>()

  // A password of 8 to 63 characters passes, spaces included; the name is trimmed only to see that
  // it isn't empty, and goes out as typed.
  const canAdd = computed(
    () =>
      !!name.value.trim() &&
      key.value.length >= shortestKey &&
      key.value.length <= longestKey &&
      !saving.value &&
      !state.value?.locked,
  )

  /** The doors may have opened since the page was read. */
  function learnFrom(error: unknown) {
    const isOpen = error instanceof Error && error.message === 'ROUTER_WIFI_VENUE_OPEN'
    if (isOpen && state.value) show({ ...state.value, locked: true })
  }

  /** Without an answer, the router's own list tells: it keeps no network whose password was wrong. */
  const isListed = (ssid: string) => !!state.value?.networks.some((one) => one.ssid === ssid)

  async function add() {
    if (!canAdd.value) return
    saving.value = true
    message.value = undefined
    try {
      const body = { ssid: name.value, key: key.value }
      // Must be read before the request: a name that was listed already would prove nothing after
      // a lost answer.
      const wasListed = isListed(body.ssid)
      const request = apiCall<AddedBackupWifi>(path, { method: 'POST', body })
      const isAdded = () => !wasListed && isListed(body.ssid)
      const reply = await changeOrLook(request, load, isAdded)
      if (reply) show(reply)
      // Without a reply there is no check either, which counts as saved: changeOrLook has then
      // found the network in the list.
      message.value = checkMessage(labels, reply?.check)
      if (isKept(reply?.check)) {
        name.value = key.value = ''
        showsKey.value = false
      }
    } catch (error) {
      learnFrom(error)
      message.value = { type: 'error', text: errorText(labels, error) }
    } finally {
      saving.value = false
    }
  }

  const removal = useRemoval<string>(async (ssid) => {
    message.value = undefined
    try {
      const request = apiCall<BackupWifiState>(`${path}/remove`, { method: 'POST', body: { ssid } })
      // A router that can't be read lists none at all.
      const isRemoved = () => !!state.value && !state.value.error && !isListed(ssid)
      const next = await changeOrLook(request, load, isRemoved)
      if (next) show(next)
      message.value = { type: 'success', text: labels.BACKUP_NET_REMOVED }
    } catch (error) {
      // Locks the form where the doors have opened, then passes the error on to useRemoval.
      learnFrom(error)
      throw error
    }
  })

  return reactive({ state, name, key, showsKey, saving, message, canAdd, add, removal })
}
