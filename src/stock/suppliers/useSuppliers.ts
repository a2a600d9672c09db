import { ref, shallowRef } from 'vue'
import { dropLateAnswers } from '@/core/api/dropLateAnswers'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLabels } from '@/core/i18n/labels'
import type { Supplier, SupplierInput } from './records'

/** Whom the venue buys from, in the server's order. */
export function useSuppliers() {
  const labels = useLabels()
  const suppliers = shallowRef<readonly Supplier[]>([])
  const loading = ref(false)
  /** Before the first answer nobody knows whether there are any. */
  const loaded = ref(false)
  const error = ref('')
  const { write } = createRepeatableWrite()
  const beginLoad = dropLateAnswers()

  async function load() {
    const isNewest = beginLoad()
    loading.value = true
    error.value = ''
    try {
      const answer = await apiCall<Supplier[]>('/suppliers')
      if (isNewest()) suppliers.value = answer
      loaded.value = true
    } catch (failure) {
      error.value = errorText(labels, failure)
    } finally {
      loading.value = false
    }
  }

  /** These two fail with what the server said, for the dialog that asked. */
  async function save(id: string | undefined, body: SupplierInput) {
    if (id) await write(`/suppliers/${id}`, { method: 'PATCH', body })
    else await write('/suppliers', { body })
    await load()
  }

  async function remove(id: string) {
    // Also after a refusal: a colleague may have been faster.
    await write(`/suppliers/${id}`, { method: 'DELETE' }).finally(load)
  }

  return { suppliers, loading, loaded, error, load, save, remove }
}
