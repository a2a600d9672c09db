import { computed, ref, shallowRef } from 'vue'
import { useLabels, type Labels } from '../i18n/labels'
import { serverStatus } from '../live/serverMonitor'
import { isNoAnswer } from './errors'
import { errorText } from './errorText'

/**
 * Why something on a board failed. It stands in the page until it is closed or the board gets a good
 * answer again.
 */
export function useBoardFailure(
  textOf: (labels: Labels, error: unknown) => string = errorText,
  /**
   * On a full evening every second brings a good answer, and people have to read first (ms). What was
   * refused to somebody who plans at a desk stays until it is closed or something else is done.
   */
  readingTime = 5000,
) {
  const labels = useLabels()
  const cause = shallowRef<unknown>()
  /** Nobody here did anything that failed: the board only couldn't be read. */
  const isSilence = ref(false)
  let readUntil = 0

  /** Its text follows the language; an empty one closes it. */
  const failure = computed({
    get() {
      // The page's own bar says so for all its boards.
      const isTold = isSilence.value && serverStatus.value !== 'ok'
      return cause.value && !isTold ? textOf(labels, cause.value) : ''
    },
    set: () => (cause.value = undefined),
  })

  /** What somebody did was refused: no answer to another question unsays that at once. */
  function refuse(error: unknown) {
    cause.value = error
    isSilence.value = false
    readUntil = Date.now() + readingTime
  }

  /** The board itself couldn't be read. */
  function failToLoad(error: unknown) {
    cause.value = error
    isSilence.value = isNoAnswer(error)
    readUntil = 0
  }

  function loaded() {
    if (Date.now() >= readUntil) cause.value = undefined
  }

  return { failure, refuse, failToLoad, loaded }
}

export type BoardFailure = ReturnType<typeof useBoardFailure>
