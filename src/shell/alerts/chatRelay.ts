import { mdiChatAlertOutline } from '@mdi/js'
import { shallowRef } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'
import { alertLine, atTables, type AlertOf } from './alert'

interface EscalatedChat {
  orderItemId: string
  tableLabel: string
  dish: string
  text: string
}

/** The guest's question that is being answered; null while the dialog is closed. */
export const relayedChat = shallowRef<Partial<EscalatedChat> | null>(null)

onSessionReset(() => (relayedChat.value = null))

/** "7 · Żurek — „Czy w zupie jest gluten?”" */
export function quotedQuestion({ tableLabel, dish = '', text = '' }: Partial<EscalatedChat>) {
  return alertLine(tableLabel ?? '', [dish], `„${text}”`)
}

/** Nobody at the station has answered the guest. */
export const escalatedChat: AlertOf<EscalatedChat> = (chat, { labels, role }) => {
  if (!atTables.includes(role)) return null
  const answer = {
    text: labels.CHAT_ESC_RELAY,
    run: () => (relayedChat.value = chat),
    // The guest still waits if nothing is sent.
    keepsNotice: true,
  }
  return {
    text: alertLine(labels.CHAT_ESC_TITLE, [quotedQuestion(chat)]),
    color: 'warning',
    icon: mdiChatAlertOutline,
    timeout: 0,
    inPlace: true,
    actions: chat.orderItemId ? [answer] : [],
  }
}
