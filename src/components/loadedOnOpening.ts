import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'

const askAgainAfter = 2000

/**
 * A part of a page whose file comes when it is first opened. Tapped while the network is away, it
 * opens as soon as the file can be had, and not never.
 */
export function loadedOnOpening<Part extends Component>(loader: AsyncComponentLoader<Part>): Part {
  return defineAsyncComponent({
    loader,
    onError: (_error, retry) => setTimeout(retry, askAgainAfter),
  })
}
