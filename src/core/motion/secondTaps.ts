/** Longer (ms) than a finger's second tap takes. */
const secondTap = 500
/**
 * Settles once an impatient second tap is over. A button that works again at once would take it for
 * another order, or for one about what has come in the place of the first.
 */
export const secondTapOver = () => new Promise<void>((over) => setTimeout(over, secondTap))

/** A finger that means the same thing twice hits nearly the same place (px). */
const sameSpot = 16

/** A dialog or menu, or the page below them; bars stay while pages come and go. */
const surfaces = '.v-overlay__content, main > :not(#frame-bars)'
const surfaceOf = (target: Element) => target.closest(surfaces) ?? document.body

/** What does something when it is tapped. */
const controls = 'button, a, input, select, textarea, label, summary, [tabindex]'
const controlOf = (target: Element) => {
  // The word below a bar's button presses it, too.
  const named = target.closest('.bar-icon-btn')?.querySelector('button')
  const control = named ?? target.closest(controls)
  return control && surfaceOf(target).contains(control) ? control : null
}

/**
 * An impatient second tap is meant for what the first one hit. When a dialog, a menu, the next page
 * or another button has come under the finger meanwhile, or has left there, the tap chooses nothing
 * in what lies there now; nor does it close again what the first one has opened, or take back what
 * that one has ticked or chosen. Only whoever goes back twice means it.
 */
export function holdSecondTaps() {
  let first = tapOn(document.body, -Infinity)
  // Whoever holds a mouse sees what lies under it.
  let byMouse = false

  /** What this tap hits; nothing where it is the second one of a tap that hit something else. */
  function meantTap({ target, clientX, clientY }: MouseEvent): Tap | undefined {
    if (byMouse || !(target instanceof Element)) return first
    const tap = tapOn(target, performance.now(), clientX, clientY)
    const isSecond =
      tap.at - first.at < secondTap && Math.hypot(tap.x - first.x, tap.y - first.y) < sameSpot
    const isHeld = isSecond && isMeantForAnother(first, tap) && !target.closest('[data-back-arrow]')
    return isHeld ? undefined : tap
  }

  addEventListener('pointerdown', ({ pointerType }) => (byMouse = pointerType === 'mouse'), {
    capture: true,
  })
  addEventListener(
    'click',
    (event) => {
      // A key presses what has the focus, wherever that is.
      if (!event.detail) return
      const tap = meantTap(event)
      if (tap) first = tap
      else {
        event.preventDefault()
        event.stopImmediatePropagation()
      }
    },
    { capture: true },
  )
  // A list of choices opens, and a field takes the focus, before the finger is up again.
  addEventListener(
    'mousedown',
    (event) => {
      if (meantTap(event)) return
      event.preventDefault()
      event.stopPropagation()
    },
    { capture: true },
  )
}

type Tap = ReturnType<typeof tapOn>

function tapOn(target: Element, at: number, x = 0, y = 0) {
  const control = controlOf(target)
  const isOn = control?.ariaExpanded === 'true' || control?.ariaPressed === 'true'
  return { surface: surfaceOf(target), control, isOn, x, y, at }
}

const isTick = (control: Element) =>
  control instanceof HTMLInputElement && control.type === 'checkbox'

function isMeantForAnother(first: Tap, second: Tap): boolean {
  if (second.surface !== first.surface) return true
  if (!first.control || !second.control) return false
  // What the first tap has switched, the second would switch back.
  if (second.control === first.control) return isTick(second.control) || second.isOn !== first.isOn
  // A tap on words presses the box that they belong to, too.
  const named = first.control instanceof HTMLLabelElement && first.control.control
  return second.control !== named && !first.control.contains(second.control)
}
