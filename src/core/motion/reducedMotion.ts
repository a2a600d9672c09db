/** Whether the device's owner has asked for less movement on the screen. */
export function prefersReducedMotion(): boolean {
  return matchMedia('(prefers-reduced-motion: reduce)').matches
}
