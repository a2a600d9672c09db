import { shallowRef, watch } from 'vue'
import { apiCall } from '@/core/api/client'
import { sameSession } from '@/core/session/sessionReset'
import { withTimeout } from '@/core/withTimeout'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useTextToSpeech } from '@/device/voice/speaking/useTextToSpeech'
import type { DeliveryChatMessage, DeliveryJob } from '../records'
import type { DeliveryGroup } from './groups'
import { rememberedIds } from './rememberedIds'

/** A voice that never reports its end must not silence the next guest. */
const longestSpeech = 60_000

const spoken = rememberedIds('morentaCourierChatSpoken', 100)

/** What guests write to a courier on the road, who hears it without looking at the phone. */
export function useDeliveryChat() {
  const chats = shallowRef<ReadonlyMap<string, readonly DeliveryChatMessage[]>>(new Map())
  const { speak, speaking } = useTextToSpeech()
  let reading = Promise.resolve()

  /** One after the other: a new text would interrupt the one before. */
  async function readAloud({ text, lang }: DeliveryChatMessage, before: Promise<void>) {
    await before
    await speak(text, speechLangTag((lang || 'pl').toLowerCase()))
    await withTimeout(silence(), longestSpeech)
  }

  function silence(): Promise<void> {
    return new Promise((resolve) => {
      const stop = watch(
        speaking,
        (speaks) => {
          if (speaks) return
          resolve()
          queueMicrotask(() => stop())
        },
        { immediate: true },
      )
    })
  }

  async function read(onRoad: readonly DeliveryJob[]) {
    const isSameSession = sameSession()
    for (const { sessionId } of onRoad) {
      const messages = await apiCall<DeliveryChatMessage[]>(`/delivery/${sessionId}/chat`, {
        silentBackground: true,
      }).catch(() => undefined)
      if (!isSameSession()) return
      if (!messages) continue
      chats.value = new Map([...chats.value, [sessionId, messages]])
      for (const message of messages) {
        if (message.sender !== 'guest' || spoken.has(message.id)) continue
        spoken.add(message.id)
        reading = readAloud(message, reading)
      }
    }
  }

  /** The guest's last words to whoever brings these orders. */
  function repliesOf({ orders }: DeliveryGroup): DeliveryChatMessage[] {
    const messages = orders.flatMap(({ sessionId }) => chats.value.get(sessionId) ?? [])
    return messages.filter(({ sender }) => sender === 'guest').slice(-3)
  }

  return { read, repliesOf }
}
