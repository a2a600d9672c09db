import { ref } from 'vue'
import { apiCall } from '@/core/api/client'

/** The shortest password that the server takes; 3 until it has said so. */
export function usePasswordMinLength() {
  const minLength = ref(3)

  async function ask() {
    const policy = await apiCall<{ passwordMinLength: number }>('/auth/policy', {
      silentBackground: true,
    })
    if (policy.passwordMinLength > 0) minLength.value = policy.passwordMinLength
  }
  ask().catch(() => undefined) // Only a hint: the server checks the password itself.

  return minLength
}
