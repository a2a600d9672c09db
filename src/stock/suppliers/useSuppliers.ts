import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import type { Supplier, SupplierInput } from './records'

/** Whom the venue buys from, in the server's order; nothing before the first answer. */
export function useSuppliers() {
  const {
    answer: suppliers,
    loading,
    failure: error,
    load,
  } = useLiveAnswer(() => apiCall<readonly Supplier[]>('/suppliers'))
  const { write } = createRepeatableWrite()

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

  return { suppliers, loading, error, load, save, remove }
}
