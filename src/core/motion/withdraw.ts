/**
 * Nothing on what leaves or is a mere picture can be meant any more: by a finger, a key, a search
 * through the document, or by whoever looks for things by their role and doesn't know `inert`.
 */
export function withdraw(element: HTMLElement) {
  element.inert = true
  element.ariaHidden = 'true'
}
