/*
 * Reads a message aloud if the speaker is on, and shows a notice with the language code if
 * speaking did not succeed.
 */
import { showNotice } from '@/components/notices/notices'
import type { Labels } from '@/core/i18n/labels'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useStaffSpeaker } from '@/device/voice/speaking/useStaffSpeaker'
import { useTextToSpeech } from '@/device/voice/speaking/useTextToSpeech'
import type { StaffMessage } from './records'

/** For hands full of plates: says who wrote and what, where the device may speak. */
export async function readAloud(labels: Labels, message: StaffMessage, ownLanguage: string) {
  if (!useStaffSpeaker().speakerOn.value) return
  // An empty language counts as missing too, so the choice falls from the message to the reader
  // and then to Polish.
  const tag = speechLangTag((message.lang || ownLanguage || 'pl').toLowerCase())
  const wasSpoken = await useTextToSpeech().speak(`${message.fromName}: ${message.text}`, tag)
  if (wasSpoken) return
  // Shows only the start of the tag: pl-PL would appear as PL.
  showNotice({
    text: `${labels.VOICE_NO_TTS_LANG} (${tag.slice(0, 2).toUpperCase()})`,
    color: 'warning',
    timeout: 6000,
    kind: 'no-voice',
  })
}
