/** Calls this now and whenever a dialog, menu or notice comes, goes or changes its state. */
export function followOverlays(look: () => void) {
  const body = new MutationObserver(findContainer)

  /** The control kit makes the place for its overlays when it first needs it. */
  function findContainer() {
    const container = document.querySelector('body > .v-overlay-container')
    if (!container) return
    body.disconnect()
    const changes = { childList: true, subtree: true, attributes: true, attributeFilter: ['class'] }
    new MutationObserver(look).observe(container, changes)
    look()
  }

  body.observe(document.body, { childList: true })
  findContainer()
}
