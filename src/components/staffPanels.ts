import { ref, shallowRef } from 'vue'
import { onSessionReset } from '@/core/session/sessionReset'

/** What the frame of the application has open. Any screen opens the same panels by setting these. */

/** The navigation drawer. */
export const staffNav = ref(false)

/** The messenger between colleagues. */
export const staffMsg = ref(false)

/** The colleague the messenger opens on; null lets the sender choose. */
export const staffMsgReplyTo = shallowRef<{ userId: string; name: string } | null>(null)

/** The dialog for a question to the assistant. */
export const staffAsk = ref(false)

/** Whether the server offers the assistant to this person. */
export const staffAskAvailable = ref(false)

/** A question asked aloud. The count sets two equal questions in a row apart. */
export const staffAskSpoken = shallowRef<{ text: string; n: number } | null>(null)

/** The dialog for a comment on the application. */
export const staffFeedback = ref(false)

/** The comment as it was dictated; the dialog takes it over when it opens. */
export const staffFeedbackDraft = ref('')

/** The dialog that asks the platform's consultants for a consultation. */
export const staffSupportRequest = ref(false)

/** What can be said to get about. */
export const voiceNavHelp = ref(false)

// What somebody was asking, writing or allowed is not for the person who takes over.
onSessionReset(() => {
  staffNav.value = false
  staffMsg.value = false
  staffMsgReplyTo.value = null
  staffAsk.value = false
  staffAskAvailable.value = false
  staffAskSpoken.value = null
  staffFeedback.value = false
  staffFeedbackDraft.value = ''
  staffSupportRequest.value = false
  voiceNavHelp.value = false
})

/** Opens the messenger for a message to whomever the sender chooses. */
export function openMessenger() {
  staffMsgReplyTo.value = null
  staffMsg.value = true
}

export function openVoiceNavHelp() {
  voiceNavHelp.value = true
}
