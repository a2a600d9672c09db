/*
 * Recognises the commands that aren't screens, such as help, back or save, and cuts out what was
 * said after them. The table of phrases by language is expanded once, when the module loads, into
 * lists for the help and a flat list of compared words. A search over the words of all commands
 * gives the kind; the remainder is then looked for with the words of that kind alone. The first
 * step expects a text that is already normalized, the second takes the sentence as it was spoken
 * and normalizes it itself.
 */
import type { LabelKey } from '@/core/i18n/labels'
import { normalizeSearchText } from '../find/searchText'
import {
  comparedPhrases,
  longestBeginning,
  phrasesIn,
  phrasesOf,
  type Phrases,
  type SpokenLanguage,
} from './phrases'

export type CommandKind = 'help' | 'back' | 'home' | 'save' | 'close' | 'yes' | 'no' | 'feedback'

interface VoiceCommand {
  kind: CommandKind
  /** What it does, as the help says it. */
  caption: LabelKey
  /**
   * Split by language but otherwise as written; matching goes by the words below instead.
   */
  phrases: Phrases
  /** The phrases of all languages as they are compared. */
  words: string[]
}

/**
 * Within a text, phrases must be parted by a comma and one space, because phrasesOf splits at
 * exactly that. A phrase under two kinds would go to the earlier entry.
 */
const commands: {
  kind: CommandKind
  caption: LabelKey
  phrases: Record<SpokenLanguage, string>
}[] = [
  {
    kind: 'help',
    caption: 'VOICE_NAV_CMD_HELP',
    phrases: {
      pl: 'pomoc, pomocy, komendy, co mogę powiedzieć, jakie komendy, lista komend',
      en: 'help, commands, what can i say',
      tr: 'yardım, komutlar, ne söyleyebilirim, komut listesi',
      uk: 'допомога, команди, що можна сказати, список команд',
      ru: 'помощь, команды, что можно сказать, список команд',
    },
  },
  {
    kind: 'back',
    caption: 'VOICE_NAV_CMD_BACK',
    phrases: {
      pl: 'wróć, cofnij, wstecz, poprzednia strona',
      en: 'back, go back',
      tr: 'geri, geri dön, önceki sayfa',
      uk: 'назад, повернись, попередня сторінка',
      ru: 'назад, вернись, предыдущая страница',
    },
  },
  {
    kind: 'home',
    caption: 'VOICE_NAV_CMD_HOME',
    phrases: {
      pl: 'start, do domu, ekran główny, strona główna',
      en: 'home, home screen',
      tr: 'ana sayfa, ana ekran, başlangıç',
      uk: 'головна, головний екран, додому',
      ru: 'главная, главный экран, домой',
    },
  },
  {
    kind: 'save',
    caption: 'VOICE_NAV_CMD_SAVE',
    phrases: {
      pl: 'zapisz, zatwierdź, gotowe, zapisz zmiany',
      en: 'save, confirm, done',
      tr: 'kaydet, onayla, tamam, değişiklikleri kaydet',
      uk: 'збережи, підтверди, готово, зберегти зміни',
      ru: 'сохрани, подтверди, готово, сохранить изменения',
    },
  },
  {
    kind: 'close',
    caption: 'VOICE_NAV_CMD_CLOSE',
    phrases: {
      pl: 'zamknij, anuluj, nieważne, zamknij okno',
      en: 'close, cancel, never mind',
      tr: 'kapat, iptal, vazgeç, pencereyi kapat',
      uk: 'закрий, скасуй, неважливо, закрий вікно',
      ru: 'закрой, отмена, неважно, закрой окно',
    },
  },
  {
    kind: 'yes',
    caption: 'VOICE_NAV_CMD_YES',
    phrases: {
      pl: 'tak, potwierdzam, potwierdź',
      en: 'yes',
      tr: 'evet, onaylıyorum',
      uk: 'так, підтверджую',
      ru: 'да, подтверждаю',
    },
  },
  {
    kind: 'no',
    caption: 'VOICE_NAV_CMD_NO',
    phrases: {
      pl: 'nie, rezygnuję',
      en: 'no',
      tr: 'hayır, istemiyorum',
      uk: 'ні, не треба',
      ru: 'нет, не надо',
    },
  },
  {
    kind: 'feedback',
    caption: 'FEEDBACK_TITLE',
    phrases: {
      pl: 'zgłoś uwagę, zgłoszenie uwagi, uwaga do aplikacji, zgłoś problem, zgłoś błąd',
      en: 'send feedback, feedback, report a problem',
      tr: 'geri bildirim, geri bildirim gönder, sorun bildir',
      uk: 'надіслати відгук, відгук, повідомити про проблему',
      ru: 'отправить отзыв, отзыв, сообщить о проблеме',
    },
  },
]

/**
 * The new phrases must come after the spread, so that the split lists replace the raw texts of the
 * same name.
 */
export const voiceSpecialCommands: VoiceCommand[] = commands.map((command) => {
  const phrases = phrasesOf(command.phrases)
  return { ...command, phrases, words: comparedPhrases(phrases) }
})

/**
 * A language that has no phrases gets the English ones.
 */
export function commandPhrasesFor(command: VoiceCommand, language: string): string[] {
  return phrasesIn(command.phrases, language)
}

/**
 * The command with which a compared text begins. The longest phrase decides: "geri bildirim" is
 * feedback, and not "geri", the way back.
 */
export function specialCommandOf(text: string): CommandKind | null {
  // Only whole words count, so "pomocy" isn't taken for "pomoc". All kinds compete in one list:
  // were each asked in turn, "geri" would win before "geri bildirim" was tried.
  const phrase = longestBeginning(
    text,
    voiceSpecialCommands.flatMap(({ words }) => words),
  )
  if (!phrase) return null
  return voiceSpecialCommands.find(({ words }) => words.includes(phrase))?.kind ?? null
}

/** What was said after the command, in the speaker's own words. */
export function commandRest(text: string, kind: CommandKind): string {
  const words = voiceSpecialCommands.find((command) => command.kind === kind)?.words ?? []
  const phrase = longestBeginning(normalizeSearchText(text), words)
  if (!phrase) return ''
  // A piece that normalizes to nothing, such as a dash standing alone, would upset the count of
  // words below. For "Zgłoś uwagę: drukarka nie tnie" the phrase has two words, so the rest starts
  // at "drukarka".
  const said = text.split(/\s+/).filter((word) => normalizeSearchText(word))
  const rest = said.slice(phrase.split(' ').length).join(' ')
  // Punctuation that stuck to the first remaining word goes too: ",drukarka" becomes "drukarka".
  return rest.replace(/^[\s,.;:–—-]+/, '').trim()
}
