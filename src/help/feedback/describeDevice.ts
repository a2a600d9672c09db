import { nativePlatform } from '@/core/api/device'

/** The narrower side from which a touch screen is called a tablet. */
const narrowestTablet = 600

/** Such as "android · tablet · 1280×800". */
export function describeDevice(): string {
  return [nativePlatform(), deviceKind(), `${innerWidth}×${innerHeight}`].join(' · ')
}

function deviceKind() {
  if (!matchMedia('(pointer: coarse)').matches) return 'desktop'
  const side = Math.min(screen.width || innerWidth, screen.height || innerHeight)
  return side < narrowestTablet ? 'phone' : 'tablet'
}
