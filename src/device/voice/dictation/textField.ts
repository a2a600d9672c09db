/** Everything that takes words or numbers from a keyboard. */
export type TextField = HTMLInputElement | HTMLTextAreaElement

const otherInputs = ['checkbox', 'radio', 'file', 'range', 'color', 'hidden']
const buttons = ['button', 'submit', 'reset', 'image']

export function isTextField(element: unknown): element is TextField {
  if (element instanceof HTMLTextAreaElement) return true
  return element instanceof HTMLInputElement && ![...otherInputs, ...buttons].includes(element.type)
}

/** The element itself, or the fields within it. */
export function textFields(element: Element): TextField[] {
  return [element, ...element.querySelectorAll('input, textarea')].filter(isTextField)
}
