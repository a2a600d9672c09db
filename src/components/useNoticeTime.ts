import { onUnmounted } from 'vue'
import { closeNotice, usualTime, type Notice } from './notices'

/** A notice's time begins once it is in sight. */
export function useNoticeTime({ id, timeout = usualTime }: Notice) {
  const timer = timeout ? setTimeout(() => closeNotice(id), timeout) : undefined
  onUnmounted(() => clearTimeout(timer))
}
