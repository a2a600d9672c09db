import { followOverlays } from './overlayChanges'

/**
 * Whoever listens to the screen hears no more of a dialog or menu from the moment it closes. While it
 * still fades, the next one may be open already, under the same name.
 */
export function silenceLeavingOverlays() {
  followOverlays(() => {
    for (const overlay of document.querySelectorAll('.v-overlay-container > .v-overlay')) {
      if (overlay.matches('.v-overlay--active')) overlay.removeAttribute('aria-hidden')
      else overlay.setAttribute('aria-hidden', 'true')
    }
  })
}
