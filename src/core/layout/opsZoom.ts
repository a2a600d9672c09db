/** How large people want the operations screens, and what each size does to a roomy screen. */
const factors = { s: 0.7, m: 0.8, l: 0.9, xl: 1 }

export type OpsScaleStep = keyof typeof factors

export const opsScaleSteps = Object.keys(factors) as OpsScaleStep[]

/** Below this window width a canvas takes the width there is instead of being zoomed. */
const fluidBelow = 600

/**
 * The zoom at which a canvas fits its window. A canvas too wide for it shrinks as far as it can
 * still be read; one with room to spare grows by the chosen step.
 */
export function opsZoom(
  windowWidth: number,
  canvasWidth: number,
  step: OpsScaleStep,
  pageZoom = 1,
): number {
  if (windowWidth < fluidBelow) return 1
  const fit = (windowWidth / pageZoom - 16) / canvasWidth
  if (fit < 1) return Math.max(0.62, thousandths(fit))
  return Math.min(2, Math.max(1, thousandths(fit * factors[step])))
}

function thousandths(zoom: number): number {
  return Math.round(zoom * 1000) / 1000
}
