/*
 * Holds the steps by which people join a venue and an owner prepares it for guests, for the
 * journeys that need an open venue. join turns an invitation mail into a signed-in phone, and
 * opening returns the owner's steps, bound to that phone. The steps keep no state of their own:
 * progress lives in the pages, and the first three check a running count, so they have to be
 * called in order. With isInterrupted set, several steps are left halfway and resumed, to show
 * that what was entered is still there.
 */
import type { Page } from 'playwright'
import { expect } from 'vitest'
import { openTile, press, type JourneyVenue } from './venue.ts'

/** Accepts an invitation as somebody who is new here, on a phone of their own. */
export async function join(venue: JourneyVenue, email: string, name: string): Promise<Page> {
  const mails = await venue.simulate<{ email: string; link: string }[]>('/mail')
  const { link = '' } = mails.find((mail) => mail.email === email) ?? {}
  const phone = await venue.newDevice('phone')
  await phone.goto(link)
  await phone.getByRole('textbox', { name: 'Imię albo pseudonim' }).fill(name)
  await press(phone, 'Kobieta')
  await phone.getByLabel('Hasło', { exact: true }).fill('nowehaslo')
  await press(phone, 'Załóż konto')
  return phone
}

interface OpeningOptions {
  /** Something comes up in the middle of each step, and the phone even loses the page. */
  isInterrupted?: boolean
}

/** What an owner does on the phone from the first question to the first guest, in this order. */
export function opening(phone: Page, { isInterrupted = false }: OpeningOptions = {}) {
  const field = (name: string) => phone.getByRole('textbox', { name, exact: true })
  const isDone = (count: string) => phone.getByText(count, { exact: true }).waitFor()
  const photo = async (name: string) => {
    // A screenshot of the current page serves as the picture, so no image files are needed.
    return { name, mimeType: 'image/png', buffer: await phone.screenshot() }
  }

  /** Takes a step from the list of what is left. */
  async function open(step: string) {
    const later = phone.getByRole('button', { name: /^Na po otwarciu/ })
    const row = phone.getByRole('main').getByRole('link', { name: new RegExp(`^${step}`) })
    // The row is either in plain sight or folded away under this button. isVisible() answers at
    // once, so the list has to be there before it is asked.
    await later.waitFor()
    if (!(await row.isVisible())) await later.click()
    await row.click()
  }

  /** Whoever comes back goes on where they were. */
  async function interrupt(step: string) {
    // Without the option this does nothing, and the checks after it still hold because the page
    // was never left.
    if (!isInterrupted) return
    await phone.getByRole('link', { name: 'Później' }).click()
    await phone.waitForURL('**/owner/start')
    await phone.reload()
    await open(step)
  }

  return {
    open,

    async answerHowItSells() {
      const toGo = phone.getByRole('group', { name: /wynos/ })
      await press(toGo, 'Tak')
      await interrupt('Jak działa Twój lokal')
      // The pressed state shows that the answer given before the interruption was kept.
      await toGo.getByRole('button', { name: 'Tak', pressed: true }).waitFor()
      await press(phone, 'Napiwek dobrowolny')
      await press(phone, 'Zapisz i zakończ')
      await isDone('1 / 7')
      // The button at the page's end has counted it, too.
      await phone.getByRole('button', { name: 'Zanim otworzysz lokal' }).getByText('1/7').waitFor()
    },

    async describeVenue(name: string) {
      await open('Dane lokalu')
      await field('Nazwa lokalu').fill(name)
      await field('NIP').fill('123-456-32-18')
      await press(phone, 'Pobierz z rejestru')
      await phone.getByText('KRS: 0000123456').waitFor()
      await press(phone, 'Dalej')
      await press(phone, 'Znajdź z adresu lokalu')
      await phone.getByText(/^Sprawdź pinezkę/).waitFor()
      await press(phone, 'Dalej')
      await field('Telefon lokalu').fill('22 123 45 67')
      await interrupt('Dane lokalu')
      // The number was typed but "Dalej" not yet pressed when the step was left, so even an
      // unconfirmed entry has to survive.
      expect(await field('Telefon lokalu').inputValue()).toBe('22 123 45 67')
      await press(phone, 'Dalej')
      const photos = [await photo('sala.png'), await photo('taras.png')]
      await phone.locator('[data-photo-file-input]').setInputFiles(photos)
      await press(phone, 'Zatwierdź')
      // The two photos are approved one after the other with the same button. Waiting for the
      // second keeps the next press from landing on the first.
      await phone.getByText('2 / 2').waitFor()
      await press(phone, 'Zatwierdź')
      await press(phone, 'Zapisz i zakończ')
      await phone.getByText('Dane lokalu zapisane.').waitFor()
      await isDone('2 / 7')
    },

    /** Closed on Mondays. */
    async setHours() {
      await open('Godziny otwarcia')
      await press(phone, 'Poniedziałek')
      await press(phone, 'Dalej')
      await press(phone, 'Dalej')
      await press(phone, '45 min')
      await interrupt('Godziny otwarcia')
      await press(phone, 'Dalej')
      await phone.getByRole('row', { name: 'Poniedziałek nieczynne' }).waitFor()
      await press(phone, 'Zapisz i zakończ')
      await isDone('3 / 7')
    },

    /** One room with the table "Stolik 1". */
    async furnish() {
      await open('Sale i bary')
      await press(phone, 'Dodaj')
      const room = phone.getByRole('dialog', { name: 'Sala' })
      await room.getByRole('textbox', { name: 'Nazwa' }).fill('Ogródek')
      await press(room, 'Dodaj')
      await phone.getByRole('link', { name: 'Ułóż plan sali' }).click()
      await press(phone, 'Dodaj stolik')
      // No name is typed here; the journeys later find the table as "Stolik 1".
      await field('Nazwa stolika').waitFor()
    },

    /** The menu is read off a photo; what the owner takes out of it stays out. */
    async takeOverMenu() {
      await press(phone, 'Zanim otworzysz lokal')
      await phone.getByRole('link', { name: 'Zrób to teraz' }).click()
      await press(phone, 'Importuj menu (AI)')
      const photos = phone.getByRole('dialog', { name: 'Importuj menu (AI)' })
      await photos.locator('[data-photo-file-input]').setInputFiles([await photo('karta.png')])
      await press(photos, 'Wyślij')
      await press(phone, 'Usuń: NAPOJE')
      await press(phone.getByRole('dialog', { name: 'NAPOJE' }), 'Potwierdź')
      // Leaving between the removal and the saving checks that the draft of the menu remembers
      // what was taken out.
      if (isInterrupted) {
        await openTile(phone, '/owner/start')
        await open('Karta dań')
      }
      // The soups are waited for first, because count() doesn't wait and would also find no drinks
      // on a page still loading.
      await phone.getByRole('region', { name: 'ZUPY' }).waitFor()
      expect(await phone.getByRole('region', { name: 'NAPOJE' }).count()).toBe(0)
      await press(phone, 'Zapisz menu')
      await press(phone.getByRole('dialog', { name: 'Skrócone nazwy' }), 'Gotowe')
      await openTile(phone, '/owner/start')
    },

    async inviteCook(email: string) {
      await open('Załoga')
      // The address goes into the second field and the first stays empty, so one invitation is
      // expected to be sent.
      await field('Adres e-mail').nth(1).fill(email)
      await interrupt('Załoga')
      await press(phone, 'Wyślij zaproszenia')
      await phone.getByText('Zaproszenia wysłane · 1').waitFor()
      await phone.getByRole('link', { name: 'Zanim otworzysz lokal' }).click()
    },

    async letGuestsIn() {
      // The page and its dialog have buttons of the same name, so each press is confined to its
      // own part; the box is ticked before the second.
      await press(phone.getByRole('main'), 'Otwórz lokal')
      const question = phone.getByRole('dialog')
      await question.getByRole('checkbox').click()
      await press(question, 'Otwórz lokal')
      await phone.getByText('Lokal jest otwarty dla gości.').waitFor()
    },

    async beginDay() {
      await phone.getByRole('button', { name: /^Status/ }).click()
      await press(phone, 'Rozpocznij dzień')
      await phone.getByText('Dzień pracy trwa').waitFor()
      // Closes the status panel, which would otherwise stay open over the page for the steps that
      // follow.
      await phone.keyboard.press('Escape')
    },
  }
}
