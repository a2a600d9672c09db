/*
 * Runs one round of listening and acts on the sentence heard. A sentence is first tried as a
 * question to the assistant, then as a command or screen, and is refused if it is neither. The
 * asking state links two rounds: the name alone sets "again", the end of that round turns it into
 * "question" and starts the next. Outcomes are mostly shown as a short message that clears itself.
 */
import { onScopeDispose, ref, shallowRef, watch } from 'vue'
import { useRouter } from 'vue-router'
import {
  openVoiceNavHelp,
  staffAskAvailable,
  staffAskSpoken,
  staffFeedback,
  staffFeedbackDraft,
} from '@/components/staffPanels'
import { useBackNav } from '@/core/boot/backNav'
import { useLabels } from '@/core/i18n/labels'
import { useAuthStore } from '@/core/session/auth'
import { roleHomeRoute } from '@/core/session/roles'
import { useSpeechRecognition } from '@/device/voice/listening/useSpeechRecognition'
import {
  hitLabelKey,
  matchVoiceCommand,
  openFindHit,
  searchNavCatalogue,
} from '../find/catalogueSearch'
import { findDialogOpen, openFindDialog } from '../find/findDialog'
import { answerDialog } from './dialogByVoice'
import { commandRest, type CommandKind } from './specialCommands'
import { stripWakeWord } from './wakeWord'

/**
 * Milliseconds; a refusal stays a second longer than a success.
 */
const flashTime = { good: 1600, bad: 2600 }

interface Flash {
  text: string
  ok: boolean
}

/** One tap, one sentence: a screen, a command for what is open, or a question to the assistant. */
export function useVoiceNav() {
  const labels = useLabels()
  const auth = useAuthStore()
  const router = useRouter()
  const { goBack } = useBackNav()
  const { isListening, error, start, stop } = useSpeechRecognition()

  const flash = shallowRef<Flash | null>(null)
  /** After the product's name alone, the question is still to come: "again", then "question". */
  const asking = ref<'idle' | 'again' | 'question'>('idle')
  let flashTimer: ReturnType<typeof setTimeout> | undefined

  // The old timer must go first: a success shown one second after another would otherwise vanish
  // after 600 ms instead of 1600.
  function show(text: string, ok = true) {
    clearTimeout(flashTimer)
    flash.value = { text, ok }
    flashTimer = setTimeout(() => (flash.value = null), ok ? flashTime.good : flashTime.bad)
  }

  // A tap during listening only stops it. A fresh start forgets a question that was still awaited.
  function toggle() {
    if (isListening.value) return stop()
    asking.value = 'idle'
    listen()
  }

  function listen() {
    // Plain "en" becomes British English, an empty language Polish; other codes are passed on as
    // they are.
    const lang = auth.language === 'en' ? 'en-GB' : auth.language || 'pl'
    void start({ lang, onPhrase: (sentence) => obey(sentence.trim()) })
  }

  // The second round starts only when the first has ended. "question" lasts for that one round and
  // falls back to "idle" at its end, whether or not anything was said.
  watch(isListening, (listens) => {
    if (listens) return
    const isQuestionToCome = asking.value === 'again'
    asking.value = isQuestionToCome ? 'question' : 'idle'
    if (isQuestionToCome) listen()
  })
  // Silence and a round that was broken off are no faults of the microphone, so they show nothing.
  watch(error, (code) => {
    if (code && code !== 'no-speech' && code !== 'aborted') show(labels.VOICE_NAV_MIC_ERROR, false)
  })

  function obey(sentence: string) {
    if (!sentence) return
    // In the second round the whole sentence is the question, with or without the name.
    const question = asking.value === 'question' ? sentence : stripWakeWord(sentence)
    // Compared with null on purpose: an empty string means that the name was said alone, and ask
    // must hear of it.
    if (question !== null) return ask(question)
    const match = matchVoiceCommand(sentence, auth.venueRole, labels)
    if (!match) {
      refuse(sentence)
      // Even a refused sentence opens the search if the catalogue has something for it.
      const fits = searchNavCatalogue(sentence, auth.venueRole, labels).length > 0
      if (fits) openFindDialog({ query: sentence })
      return undefined
    }
    if (match.kind === 'choose') {
      show(labels.FIND_PICK)
      return openFindDialog({ query: sentence, hits: match.hits })
    }
    // A search that is still open would lie over what was asked for.
    findDialogOpen.value = false
    if (match.kind === 'special') return obeyCommand(match.special, sentence)
    show(labels[hitLabelKey(match.hit)])
    void openFindHit(router, match.hit)
  }

  function refuse(sentence: string) {
    show(`${labels.VOICE_NAV_UNKNOWN}: „${sentence}"`, false)
  }

  function ask(question: string) {
    // Reset before the check, so that no second round follows when the assistant isn't available.
    asking.value = 'idle'
    if (!staffAskAvailable.value) return show(labels.AI_NOT_CONFIGURED, false)
    if (question) {
      // The number rises with each question, so the same words said twice can be told apart.
      staffAskSpoken.value = { text: question, n: (staffAskSpoken.value?.n ?? 0) + 1 }
    } else asking.value = 'again'
  }

  function obeyCommand(command: CommandKind, sentence: string) {
    if (command === 'help') openVoiceNavHelp()
    else if (command === 'back') {
      goBack()
      show(labels.VOICE_NAV_BACK)
    } else if (command === 'home') {
      void router.push(roleHomeRoute(auth.venueRole) ?? '/')
      show(labels.VOICE_NAV_HOME)
    } else if (command === 'feedback') {
      // Practice has nothing to report.
      if (auth.isTrain || auth.isDemo) return refuse(sentence)
      // Filled before the panel opens; it is empty when nothing followed the command.
      staffFeedbackDraft.value = commandRest(sentence, 'feedback')
      staffFeedback.value = true
      show(labels.FEEDBACK_TITLE)
    } else {
      // Only save, yes, close and no get here. A new kind without its own branch above fails to
      // type-check at this call.
      const { label, ok } = answerDialog(command)
      show(labels[label], ok)
    }
  }

  onScopeDispose(() => clearTimeout(flashTimer))

  return { isListening, asking, flash, toggle }
}
