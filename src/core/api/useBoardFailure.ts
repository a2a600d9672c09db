import { ref } from 'vue'
import { useLabels } from '../i18n/labels'
import { errorText } from './errorText'

/** On a full evening every second brings a good answer, and people have to read first. */
const readingTime = 5000

/**
 * Why something on a board failed. It stands in the page until it is closed or the board gets a good
 * answer again.
 */
export function useBoardFailure() {
  const labels = useLabels()
  const failure = ref('')
  let readUntil = 0

  /** What somebody did was refused: no answer to another question unsays that at once. */
  function refuse(error: unknown) {
    failure.value = errorText(labels, error)
    readUntil = Date.now() + readingTime
  }

  /** The board itself couldn't be read. */
  function failToLoad(error: unknown) {
    failure.value = errorText(labels, error)
    readUntil = 0
  }

  function loaded() {
    if (Date.now() >= readUntil) failure.value = ''
  }

  return { failure, refuse, failToLoad, loaded }
}

export type BoardFailure = ReturnType<typeof useBoardFailure>
