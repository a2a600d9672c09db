import { isNative } from '@/core/api/device'

/** Opens an address outside the application. The phone shell hands it to the system. */
export function openExternalUrl(address: string) {
  if (isNative()) location.assign(address)
  else window.open(address, '_blank', 'noopener')
}
