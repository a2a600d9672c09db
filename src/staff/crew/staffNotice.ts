import { closeKind, showNotice, type NoticeOptions } from '@/components/notices/notices'

const kind = 'staff'

/** What has come of the last change. Only one stands there, and not for long. */
export function tell(text: string, options: Pick<NoticeOptions, 'color' | 'timeout'> = {}) {
  showNotice({ text, color: 'success', low: true, timeout: 4000, kind, ...options })
}

/** It would cover what is said next, such as why something failed. */
export function hush() {
  closeKind(kind)
}
