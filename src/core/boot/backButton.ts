import type { Router } from 'vue-router'
import { hasWayBack } from './backNav'
import { ignoringFailure } from './phoneShell'

type BackHandler = () => unknown

const handlers: BackHandler[] = []

/**
 * Takes the presses of the phone's back button while a panel is open. Returns a function that
 * gives them back.
 */
export function onBackButton(handler: BackHandler): () => void {
  handlers.push(handler)
  return () => {
    const last = handlers.lastIndexOf(handler)
    if (last >= 0) handlers.splice(last, 1)
  }
}

/** Only the phone shell has such a button. It never closes the application. */
export function installBackButton(router: Router) {
  void ignoringFailure(async () => {
    const { App } = await import('@capacitor/app')
    await App.addListener('backButton', () => pressBack(router))
  })
}

/** Leaves the topmost thing that is open, and only that. */
export function pressBack(router: Router) {
  const panel = handlers.at(-1)
  if (panel) return void panel()

  if (document.querySelector('.v-overlay--active:is(.v-dialog, .v-menu)')) {
    return pressEscape()
  }

  const drawerScrim = document.querySelector<HTMLElement>('.v-navigation-drawer__scrim')
  if (drawerScrim) return drawerScrim.click()

  const arrow = lastBackArrow()
  // A disabled arrow means that there is no way back: the press does nothing either.
  if (arrow) return arrow.click()

  if (hasWayBack(router)) router.back()
}

/** Closes the dialog or the menu on top. */
export function pressEscape() {
  dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true, cancelable: true }))
}

/** Pages on their way out, and the copies that animations make of pages, are inert. */
function lastBackArrow(): HTMLElement | undefined {
  const arrows = document.querySelectorAll<HTMLElement>('[data-back-arrow]')
  return [...arrows].findLast((arrow) => !arrow.closest('[inert]'))
}
