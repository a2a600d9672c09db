import { onUnmounted } from 'vue'
import { closeNotice, usualTime, type Notice } from './notices'

/** What a busy reader needs to find the words, and then for each letter (ms). */
const findingTime = 1500
const letterTime = 60

/** A notice's time begins once it is in sight. No sentence goes before it can be read. */
export function useNoticeTime({ id, text, timeout = usualTime }: Notice) {
  const readingTime = findingTime + letterTime * text.toString().length
  const close = () => closeNotice(id)
  const timer = timeout ? setTimeout(close, Math.max(timeout, readingTime)) : undefined
  onUnmounted(() => clearTimeout(timer))
}
