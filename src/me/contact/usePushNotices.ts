/*
 * Finds out for each session whether notices reach this device, and turns them on when asked. A
 * phone registers through the wake plugin, a browser through a push subscription that is sent to
 * the server; both ways end in the one flag isOn. The quiet check swallows its failures, while
 * turnOn runs as a task and shows them in error.
 */
import { reactive, ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { isNative } from '@/core/api/device'
import { useTask } from '@/core/api/useTask'
import { useLabels, type LabelKey } from '@/core/i18n/labels'
import { onEachSession } from '@/core/session/onEachSession'
import { sameSession } from '@/core/session/sessionReset'
import { useWebPush } from '@/device/push/useWebPush'
import { wakePlugin } from '@/device/push/wakePlugin'
import { nameWakeChannels, registerDevice } from '@/wake/staffPush'

const refusals = {
  denied: 'ME_PUSH_BLOCKED',
  unsupported: 'ME_PUSH_UNSUPPORTED',
  error: 'PUSH_BAD_SUBSCRIPTION',
} as const satisfies Record<string, LabelKey>

/** Whether news about the person's schedule reaches this device while the application is closed. */
export function usePushNotices() {
  const labels = useLabels()
  const webPush = useWebPush()
  const isOn = ref(false)
  const { running: turningOn, error, run } = useTask()
  /** Only the phone's own settings can allow it again. */
  const needsSettings = ref(false)

  onEachSession(async () => {
    // Taken before anything is awaited: an answer that comes after another person has signed in
    // must not turn the flag on for them.
    const isCurrent = sameSession()
    isOn.value = false
    // Without an answer people can turn it on, which tries again.
    const comesHere = await (isNative() ? phoneIsReached() : browserIsReached()).catch(() => false)
    if (comesHere && isCurrent()) isOn.value = true
  })

  async function phoneIsReached(): Promise<boolean> {
    if ((await wakePlugin.permission()) !== 'granted') return false
    // The registration may also answer null, for an application that can't do it; that counts as
    // not reached here.
    return (await registerDevice({ silentBackground: true })) === true
  }

  async function browserIsReached(): Promise<boolean> {
    const subscription = await webPush.current()
    if (!subscription) return false
    // Sent again in each session, so that the server links the subscription to whoever is signed
    // in now. If that fails, the device counts as not reached.
    await keep(subscription)
    return true
  }

  function keep(subscription: PushSubscriptionJSON) {
    return apiCall('/schedule/me/push', { method: 'POST', body: { subscription } })
  }

  function turnOn(key: string) {
    return run(() => {
      // A new attempt drops the hint to the settings; only another refusal by the phone brings it
      // back.
      needsSettings.value = false
      return isNative() ? turnOnPhone() : turnOnBrowser(key)
    })
  }

  async function turnOnPhone() {
    if ((await wakePlugin.requestPermission()) !== 'granted') {
      error.value = labels.ME_PUSH_BLOCKED_APP
      needsSettings.value = true
      return
    }
    await nameWakeChannels()
    const comesHere = await registerDevice({ personal: true })
    // Null means that the application can't be registered, which is told as an error; true or
    // false goes straight into the flag.
    if (comesHere === null) error.value = labels.ME_PUSH_APP_UNSUPPORTED
    else isOn.value = comesHere
  }

  async function turnOnBrowser(key: string) {
    const asked = await webPush.subscribe(key)
    if (!asked.ok) {
      error.value = labels[refusals[asked.reason]]
      return
    }
    // The flag waits for the server: a subscription it hasn't taken would bring no notices.
    await keep(asked.subscription)
    isOn.value = true
  }

  return reactive({ isOn, turningOn, error, needsSettings, turnOn })
}
