import { computed, reactive, ref, shallowRef } from 'vue'
import { useTask } from '@/core/api/useTask'
import { confirmDone } from '@/components/notices/notices'
import { apiCall } from '@/core/api/client'
import { createOnce } from '@/core/api/createOnce'
import { errorText } from '@/core/api/errorText'
import { useLabels } from '@/core/i18n/labels'
import type { MenuEditor } from '../editor/useMenuEditor'
import type { MenuSet } from '../editor/records'
import { newSetForm, setForm, setInput, type SetForm } from './setForm'

export type SetFormState = ReturnType<typeof useSetForm>

/** The form of one set menu, new or not. */
export function useSetForm(editor: MenuEditor) {
  const labels = useLabels()
  const { running: saving, error, run: attempt } = useTask()
  const form = ref<SetForm | null>(null)
  /** Empty for a new one. */
  const setId = shallowRef('')
  let opening = 0

  const isOpen = computed({
    get: () => !!form.value,
    set: (open) => {
      if (!open && !saving.value) form.value = null
    },
  })

  const change = (id: string, body: object) => apiCall(`/menu/sets/${id}`, { method: 'PUT', body })
  const newSet = createOnce<{ id: string }>('/menu/sets', async (created, body) => {
    await change(created.id, body)
    return created
  })

  function show(id: string, values: SetForm) {
    setId.value = id
    error.value = ''
    form.value = values
  }

  function openNew() {
    if (saving.value) return
    opening++
    newSet.startNew()
    show('', newSetForm(editor.categories[0]?.id))
  }

  /** Whether it could be read. */
  async function openSet(id: string): Promise<boolean> {
    if (saving.value) return false
    const own = ++opening
    editor.error = ''
    try {
      const stored = await apiCall<MenuSet>(`/menu/sets/${id}`)
      if (own === opening) show(id, setForm(stored))
      return own === opening
    } catch (failure) {
      if (own === opening) editor.error = errorText(labels, failure)
      return false
    }
  }

  async function save() {
    if (!form.value) return
    const body = setInput(form.value)
    const isSaved = await attempt(() =>
      setId.value ? change(setId.value, body) : newSet.create(body),
    )
    if (!isSaved) return
    form.value = null
    confirmDone(labels.SET_CREATED, 4000)
    void editor.reload()
  }

  return reactive({ form, isOpen, saving, error, openNew, openSet, save })
}
