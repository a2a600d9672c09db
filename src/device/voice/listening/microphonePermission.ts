import { ref } from 'vue'
import { isNative } from '@/core/api/device'

/**
 * Whether this device may listen, as far as it is known. Nobody is asked before they want to speak,
 * and where listening is refused, people type as ever.
 */
export const microphonePermission = ref<PermissionState>('prompt')

async function followPermission() {
  // Not every browser knows a permission of this name.
  const permission = await navigator.permissions.query({ name: 'microphone' })
  const take = () => (microphonePermission.value = permission.state)
  permission.addEventListener('change', take)
  take()
}

// The phone shell has a recogniser of its own, with a permission of its own.
if (globalThis.navigator?.permissions && !isNative()) followPermission().catch(() => undefined)
