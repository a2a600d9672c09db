import type { Directive } from 'vue'

declare module 'vue' {
  interface GlobalDirectives {
    vBump: typeof bump
  }
}

const className = 'num-bump'

/** `v-bump="total"`: the element pulses whenever its number grows. */
export const bump: Directive<HTMLElement, unknown> = {
  mounted(element) {
    // An inline element can't be scaled.
    if (getComputedStyle(element).display === 'inline') element.style.display = 'inline-block'
    const rest = ({ target, animationName }: AnimationEvent) => {
      if (target === element && animationName === className) element.classList.remove(className)
    }
    element.addEventListener('animationend', rest)
    element.addEventListener('animationcancel', rest)
  },

  updated(element, { value, oldValue }) {
    if (!isNumber(value) || !isNumber(oldValue) || value <= oldValue) return
    if (element.classList.contains(className)) {
      element.classList.remove(className)
      // Asking for the layout between the two lets the animation start anew.
      void element.offsetWidth
    }
    element.classList.add(className)
  },
}

function isNumber(value: unknown): value is number {
  return Number.isFinite(value)
}
