import { staffMsg, staffMsgReplyTo } from './staffState'

/** Opens the messenger for a message to whomever the sender chooses. */
export function openMessenger() {
  staffMsgReplyTo.value = null
  staffMsg.value = true
}
