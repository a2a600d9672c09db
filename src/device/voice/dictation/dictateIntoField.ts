import { parseSpokenNumber } from '../../spokenNumbers/parseSpokenNumber'
import { capitalizeSentences } from './capitalizeSentences'
import { appendSentence } from './dictatedText'
import { isProseField } from './proseField'
import { isNumeric, originalInputMode } from './softKeyboard'
import type { TextField } from './textField'

/** Quantities and prices: what is said there is a number. */
export function takesNumber(field: TextField): boolean {
  return (
    field.type === 'number' ||
    field.closest('.voice-num') !== null ||
    isNumeric(originalInputMode(field))
  )
}

/** Notes and messages: they grow sentence by sentence. */
export function takesLongText(field: TextField): boolean {
  if (field instanceof HTMLTextAreaElement) return true
  const container = field.closest('.voice-field, .long-text')
  return container !== null && !container.classList.contains('voice-field--short')
}

/** Writes what was said as its field takes it. A number that nobody can make out changes nothing. */
export function dictateIntoField(field: TextField, heard: string) {
  const said = heard.replace(/[.,;:!?\s]+$/, '').trim()
  if (!said || !field.isConnected) return
  if (takesNumber(field)) {
    const number = parseSpokenNumber(said)
    if (number !== null) writeField(field, String(number))
    return
  }
  const text = takesLongText(field) ? appendSentence(field.value, said) : said
  writeField(field, isProseField(field) ? capitalizeSentences(text) : text)
}

/** Writes as a person would, so that the screen takes notice. */
export function writeField(field: TextField, text: string) {
  field.value = field.maxLength < 0 ? text : text.slice(0, field.maxLength)
  for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }))
}
