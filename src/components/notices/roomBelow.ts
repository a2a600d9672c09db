import { pageZoom } from '@/core/look/pageZoom'

/**
 * How much of the screen's lower edge the buttons take that people go on with: a dialog's foot, or
 * what floats there on a page. Elements say that they are such by `data-foot`.
 */
export function roomBelow(): number {
  const dialog = [...document.querySelectorAll('.v-dialog.v-overlay--active')].at(-1)
  const feet = (dialog ?? document).querySelectorAll('[data-foot], .v-card-actions')
  const tops = [...feet].flatMap((foot) => {
    const { top, bottom, height } = foot.getBoundingClientRect()
    // A small question floats above the edge, and leaves room below.
    return height && innerHeight - bottom < 64 ? [top] : []
  })
  return tops.length ? (innerHeight - Math.min(...tops)) / pageZoom() : 0
}
