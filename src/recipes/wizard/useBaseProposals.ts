/*
 * Keeps the proposed bases while people correct them, then sends the whole list in one write. What
 * is complete and what will be created are both computed from that list, so they follow each edit.
 */
import { computed, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { createRepeatableWrite } from '@/core/api/repeatableWrite'
import type { BaseProposal, GeneratedBases, Ingredient } from '../records'
import { baseBody, isBaseComplete, newGoods, withoutBase } from './proposals'

interface BasesApplyResult {
  created: { name: string }[]
  /** The ingredients that were missing for them. */
  rawCreated: string[]
}

/** What the venue could make ahead, as the assistant proposes it and people put it right. */
export function useBaseProposals() {
  const bases = ref<BaseProposal[]>([])
  /** The assistant has answered, maybe with nothing. */
  const proposed = ref(false)
  const note = ref('')
  const result = shallowRef<BasesApplyResult>()
  const { write } = createRepeatableWrite()

  async function propose() {
    const path = '/menu/recipes/generate/bases'
    const reply = await apiCall<GeneratedBases>(path, { method: 'POST', body: {} })
    bases.value = reply.bases
    note.value = reply.note
    proposed.value = true
  }

  // Doesn't check completeness itself: callers have to look at `isComplete` first, as an empty
  // quantity would be sent as 0. The list is emptied only after the write succeeds, so a failure
  // keeps the corrections.
  async function apply() {
    const body = { bases: bases.value.map(baseBody) }
    result.value = await write<BasesApplyResult>('/menu/recipes/generate/bases/apply', { body })
    bases.value = []
    proposed.value = false
  }

  function addLine({ lines }: BaseProposal, { id, name, unit }: Ingredient) {
    // The empty quantity holds `isComplete` at false until somebody fills it in.
    lines.push({ ingredientId: id, name, unit, quantity: null })
  }

  return {
    bases,
    proposed,
    note,
    result,
    propose,
    apply,
    isComplete: computed(() => bases.value.length > 0 && bases.value.every(isBaseComplete)),
    created: computed(() => newGoods(bases.value.flatMap(({ lines }) => lines))),
    // Added at the end, so the places that other bases refer to stay valid.
    add: () => bases.value.push({ name: '', unit: 'g', batchYield: null, lines: [] }),
    remove: (index: number) => (bases.value = withoutBase(bases.value, index)),
    addLine,
  }
}
