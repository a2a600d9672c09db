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
  /** What it was about, where people may have done other things since. */
  const subject = ref('')
  /** Nobody here did anything that failed: the board only couldn't be read. */
  const isSilence = ref(false)
  /** It shows how things were before: what was done since is done all the same. */
  const isOutdated = ref(false)
  let readUntil = 0
  /** Why each question went unanswered that is still without a good answer. */
  const unread = new Map<unknown, { error: unknown; isOutdated: boolean }>()

  /** Its text follows the language; an empty one closes it. */
  const failure = computed({
    get() {
      // The page's own bar says so for all its boards.
      const isTold = isSilence.value && serverStatus.value !== 'ok'
      const said = cause.value && !isTold ? textOf(labels, cause.value) : ''
      const about = isOutdated.value ? labels.REFRESH_FAILED : subject.value
      return said && about ? `${about}: ${said}` : said
    },
    set() {
      cause.value = undefined
      unread.clear()
    },
  })

  /** What somebody did was refused: no answer to another question unsays that at once. */
  function refuse(error: unknown, about = '') {
    cause.value = error
    subject.value = about
    isSilence.value = isOutdated.value = false
    readUntil = Date.now() + readingTime
  }

  /** What was refused has come about since: nobody needs to read that it didn't. */
  function comeAbout(about = '') {
    if (about && subject.value === about) tell([...unread.values()].at(-1))
  }

  /** Somebody chooses anew: a good answer then says that all is well. */
  function beginAnew() {
    readUntil = 0
  }

  function tell(failed?: { error: unknown; isOutdated: boolean }) {
    cause.value = failed?.error
    subject.value = ''
    isSilence.value = isNoAnswer(failed?.error)
    isOutdated.value = !!failed?.isOutdated
  }

  /** The board itself couldn't be read, or one of its questions, perhaps only anew. */
  function failToLoad(error: unknown, question?: unknown, hasAnswer = false) {
    const failed = { error, isOutdated: hasAnswer }
    unread.set(question, failed)
    tell(failed)
    readUntil = 0
  }

  /** A good answer to one question says nothing about the others. */
  function loaded(question?: unknown) {
    unread.delete(question)
    leaveRead()
  }

  function leaveRead() {
    if (Date.now() >= readUntil) tell([...unread.values()].at(-1))
  }

  /** Somebody has seen what was refused: it goes as soon as it can be read, answers or not. */
  function noteSeen() {
    setTimeout(leaveRead, readUntil - Date.now())
  }

  return { failure, refuse, comeAbout, beginAnew, failToLoad, loaded, noteSeen }
}

export type BoardFailure = ReturnType<typeof useBoardFailure>
