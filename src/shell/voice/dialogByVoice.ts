import type { LabelKey } from '@/core/i18n/labels'
import { pressEscape } from '@/core/boot/backButton'
import { normalizeSearchText } from '../find/searchText'

/** What buttons say that do the thing, and those that leave it; the likeliest first. */
const saveWords =
  'zapisz, zapisz zmiany, dodaj, potwierdz, zatwierdz, gotowe, utworz, wystaw, zamow, ok, kaydet, ekle, onayla, tamam, olustur, gonder, siparis ver, evet'
const closeWords =
  'anuluj, zamknij, nie teraz, wroc, iptal, kapat, vazgec, simdi degil, geri, hayir'

/** Anywhere in a dialog: nothing is deleted by a word that somebody may have misheard. */
const deleteWords = /usun|skasuj|kasuj|wyczysc|usuwam|skasowac|usunac|\b(?:sil|kaldir|temizle)/

interface Outcome {
  label: LabelKey
  ok: boolean
}

/** Presses the button of the topmost dialog that does what was said. */
export function answerDialog(command: 'save' | 'yes' | 'close' | 'no'): Outcome {
  const dialog = topDialog()
  if (!dialog) return { label: 'VOICE_NAV_NO_DIALOG', ok: false }
  if (command === 'close' || command === 'no') {
    if (!press(dialog, closeWords)) pressEscape()
    return { label: 'VOICE_NAV_CLOSED', ok: true }
  }
  // As it is read: without the lines between them, words of a title and a button would run together.
  if (deleteWords.test(normalizeSearchText(dialog.innerText))) {
    return { label: 'VOICE_NAV_SAVE_BLOCKED', ok: false }
  }
  return press(dialog, saveWords)
    ? { label: 'VOICE_NAV_SAVED', ok: true }
    : { label: 'VOICE_NAV_NO_BUTTON', ok: false }
}

function topDialog(): HTMLElement | undefined {
  return [
    ...document.querySelectorAll<HTMLElement>('.v-dialog.v-overlay--active > .v-overlay__content'),
  ].at(-1)
}

function press(dialog: Element, words: string): boolean {
  const buttons = [...dialog.querySelectorAll('button')]
  const captions = buttons.map((button) => normalizeSearchText(button.textContent ?? ''))
  for (const word of words.split(', ')) {
    const button = buttons[captions.findIndex((text) => `${text} `.startsWith(`${word} `))]
    if (!button) continue
    // It is the one that was meant, even if it can't be pressed now: no other takes its place.
    if (button.disabled) return false
    // One that shows progress has been pressed, but would still take the next press.
    if (!button.classList.contains('v-btn--loading')) button.click()
    return true
  }
  return false
}
