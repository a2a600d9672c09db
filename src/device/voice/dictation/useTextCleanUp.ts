import { onScopeDispose, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { useAuthStore } from '@/core/session/auth'

const restTime = 1600
const shortestText = 12

/** A text that can be read and written where it stands. */
interface EditedText {
  read(): string
  write(text: string): void
}

/** Lets the server's assistant put a dictated text right, as long as nobody has changed it since. */
export function useTextCleanUp(isListening: Readonly<Ref<boolean>>) {
  const auth = useAuthStore()
  let timer: ReturnType<typeof setTimeout> | undefined

  function scheduleCleanUp(field: EditedText) {
    clearTimeout(timer)
    timer = setTimeout(() => {
      // The next sentence may still come.
      if (isListening.value) scheduleCleanUp(field)
      else void cleanUp(field)
    }, restTime)
  }

  async function cleanUp(field: EditedText) {
    const text = field.read().trim()
    if (text.length < shortestText) return
    const body = { text, lang: auth.language || 'pl' }
    try {
      const cleaned = await apiCall<{ changed: boolean; text: string }>('/assistant/polish', {
        method: 'POST',
        body,
        silentBackground: true,
      })
      if (cleaned.changed && field.read().trim() === text) field.write(cleaned.text)
    } catch {
      // The text stands as it was said.
    }
  }

  onScopeDispose(() => clearTimeout(timer))

  return { scheduleCleanUp }
}
