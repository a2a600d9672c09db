import { readonly, ref, shallowRef } from 'vue'
import { focusFirstField } from './firstField'
import { followOverlays } from './overlayChanges'

const mark = 'dialog-behind'
const count = ref(0)

/** How many dialogs are open. What lies over the page makes way for each that comes. */
export const openDialogs = readonly(count)

/** What lies on top of the page and of all other dialogs, if one is open. */
export const topDialog = shallowRef<Element>()

/** How long (ms) a tap beside a new dialog may still be the second one of whoever opened it. */
const secondTap = 500
let openedAt = -Infinity

/**
 * Dims every open dialog that another one lies upon, and lets people type in the one on top. An
 * impatient second tap, which lands beside the dialog that the first has opened, doesn't close it.
 */
export function dimStackedDialogs() {
  addEventListener(
    'click',
    (event) => {
      const isBeside = event.target instanceof Element && event.target.matches('.v-overlay__scrim')
      if (isBeside && performance.now() - openedAt < secondTap) event.stopImmediatePropagation()
    },
    { capture: true },
  )

  followOverlays(markDialogsBehind)
}

/** The topmost last, which isn't always the latest: nothing comes over a dialog that nobody may pass. */
function dialogContents(): Element[] {
  const layerOf = (dialog: Element) => Number(getComputedStyle(dialog).zIndex)
  return [...document.querySelectorAll('.v-dialog.v-overlay--active')]
    .sort((one, other) => layerOf(one) - layerOf(other))
    .flatMap((dialog) => dialog.querySelector(':scope > .v-overlay__content') ?? [])
}

function markDialogsBehind() {
  const open = dialogContents()
  if (open.length > count.value) openedAt = performance.now()
  count.value = open.length
  topDialog.value = open.at(-1)
  focusFirstField(open.at(-1))
  const behind = new Set(open.slice(0, -1))
  for (const content of document.querySelectorAll(`.${mark}`)) {
    if (!behind.has(content)) content.classList.remove(mark)
  }
  for (const content of behind) {
    // Writing a class that is there already would be heard as one more change.
    if (!content.classList.contains(mark)) content.classList.add(mark)
  }
}
