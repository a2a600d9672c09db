import { reactive, shallowRef } from 'vue'

/** A question in a dialog, for work that can't go on before it is answered. Null: leave it be. */
export function useDialogQuestion<Subject, Answer>() {
  const about = shallowRef<Subject>()
  let settle: ((answer: Answer | null) => void) | undefined

  function ask(subject: Subject): Promise<Answer | null> {
    about.value = subject
    question.isOpen = true
    return new Promise((resolve) => (settle = resolve))
  }

  function answer(given: Answer | null) {
    question.isOpen = false
    settle?.(given)
  }

  const question = reactive({ about, isOpen: false, ask, answer })
  return question
}
