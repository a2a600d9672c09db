import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'
import { afterFirstScreen } from '@/core/boot/firstScreen'
import { renewOutdatedPage } from '@/core/boot/outdatedPage'
import { missingParts } from '@/core/boot/pageError'

const askAgainAfter = 2000

/**
 * A part of a page whose file comes when it is first opened. Tapped while the network is away, it
 * opens as soon as the file can be had, and not never; until then people are told why nothing happens.
 */
export function loadedOnOpening<Part extends Component>(loader: AsyncComponentLoader<Part>): Part {
  return defineAsyncComponent({
    loader,
    async onError(_error, retry, _fail, attempts) {
      if (await renewOutdatedPage()) return
      if (attempts === 1) missingParts.value++
      setTimeout(retry, askAgainAfter)
    },
  })
}

/**
 * A part that the first screen can be used without, such as the dialog behind a button: its file
 * comes as soon as that screen stands, whether the part is drawn by then or not. So it is there when it
 * is wanted, also without a network. A dialog may be open already when it is made.
 */
export function loadedLater<Part extends Component>(loader: AsyncComponentLoader<Part>): Part {
  let file: Promise<Part | { default: Part }> | undefined
  function load() {
    file ??= afterFirstScreen(loader).catch((error: unknown) => {
      // What was lost is asked for again once the part is drawn.
      file = undefined
      throw error
    })
    return file
  }
  load().catch(() => undefined)
  return loadedOnOpening(load as AsyncComponentLoader<Part>)
}
