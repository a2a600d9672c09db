/**
 * How much of the phone's screen the status bar covers at the top, and the gesture bar at the
 * bottom (px). A browser keeps the page clear of both by itself.
 */
export function nativeSafeInsets(): { top: number; bottom: number } {
  if (!document.documentElement.classList.contains('is-native')) return { top: 0, bottom: 0 }
  const probe = document.createElement('div')
  probe.style.cssText = `
    position: fixed; visibility: hidden; box-sizing: content-box;
    height: var(--native-statusbar-h, 24px); padding-bottom: env(safe-area-inset-bottom)`
  document.body.append(probe)
  const { height, paddingBottom } = getComputedStyle(probe)
  const insets = { top: parseFloat(height) || 0, bottom: parseFloat(paddingBottom) || 0 }
  probe.remove()
  return insets
}
