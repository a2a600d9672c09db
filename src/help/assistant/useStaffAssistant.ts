import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'
import { speechLangTag } from '@/device/voice/speechLangTag'
import { useStaffSpeaker } from '@/device/voice/speaking/useStaffSpeaker'
import { cleanAssistantAnswer } from './answerText'
import { useAssistantQuestion } from './useAssistantQuestion'

/** How a question came; "morenta" is the word that wakes the application. */
type AskSource = 'typed' | 'voice' | 'example' | 'morenta'

export interface AssistantAnswer {
  text: string
  /** Without it, the answer can't be rated. */
  id?: string
}

/** Questions about the venue's day, answered in the language of whoever asks. */
export function useStaffAssistant(isShown: () => boolean) {
  const auth = useAuthStore()
  const { speakerOn } = useStaffSpeaker()
  const { put, read, ...conversation } = useAssistantQuestion<AssistantAnswer>()
  const { question, answer } = conversation
  const language = () => auth.language.toLowerCase() || 'pl'

  async function ask(source: AskSource) {
    const text = question.value.trim()
    if (!text) return
    const isAnswered = await put(async () => {
      const reply = await apiCall<{ answer: string; id?: string }>('/assistant/ask', {
        method: 'POST',
        body: { text, lang: language(), source },
      })
      return { text: cleanAssistantAnswer(reply.answer), id: reply.id }
    })
    if (isAnswered && speakerOn.value && isShown()) readAnswer()
  }

  function readAnswer() {
    if (answer.value) void read(answer.value.text, speechLangTag(language()))
  }

  return { ...conversation, ask, readAnswer }
}
