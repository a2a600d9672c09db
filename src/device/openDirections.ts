import { isNative } from '@/core/api/device'
import { runtimeConfig } from '@/core/config'
import { openExternalUrl } from './openExternalUrl'

interface Destination {
  lat?: number | null
  lng?: number | null
  address?: string
}

/** Leads to a place: the phone shell asks the phone's own navigation, a browser opens a public map. */
export function openDirections({ lat, lng, address = '' }: Destination) {
  const hasPoint = typeof lat === 'number' && typeof lng === 'number'
  const point = hasPoint ? `${lat},${lng}` : undefined
  const place = point ?? encodeURIComponent(address)
  openExternalUrl(
    isNative()
      ? `geo:${point ?? '0,0'}?q=${place}`
      : `${runtimeConfig().directions}?api=1&destination=${place}`,
  )
}
