import { helpPanel } from './helpPanel'

/** Leads from the help to a screen and, with a `data-find` key, to a place on it. */
interface ShowInAppHandler {
  canOpen: (screen: string, key?: string) => boolean
  open: (screen: string, key?: string) => void
}

let handler: ShowInAppHandler | undefined

export function registerShowInApp(newHandler: ShowInAppHandler) {
  handler = newHandler
}

export function canShowInApp(screen: string, key?: string): boolean {
  return handler?.canOpen(screen, key) ?? false
}

export function showInApp(screen: string, key?: string) {
  if (!handler) return
  helpPanel.open = false
  handler.open(screen, key)
}
