const served = new WeakSet<Element>()

/**
 * Puts the focus into the field of a dialog that asks for it, as soon as the field is there: quick
 * hands type before the dialog has come to rest.
 */
export function focusFirstField(dialog: Element | undefined) {
  const field = dialog?.querySelector<HTMLElement>('[autofocus]')
  if (!field || served.has(field)) return
  served.add(field)
  field.focus()
  // The control kit does so a moment later, and would take people back from the next field.
  field.focus = () => void Reflect.deleteProperty(field, 'focus')
  setTimeout(() => Reflect.deleteProperty(field, 'focus'), 1000)
}
