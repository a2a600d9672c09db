import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { pressBack } from '@/core/boot/backButton'
import { serverStatus } from '@/core/live/serverMonitor'
import { helpContent, loadHelpContent } from './guide/helpContent'
import { helpPanel, openHelp } from './guide/helpPanel'
import { useStaffHelp } from '@/shell/useStaffHelp'
import { renderScreen } from '../../tests/screens/renderScreen'
import { requestsTo, simulate } from '../../tests/screens/world'
import HelpButton from './HelpButton.vue'
import HelpPanel from './HelpPanel.vue'
import ServerDownBar from '../shell/ServerDownBar.vue'

/**
 * Each section is 900px high, so that the page scrolls and one of the two is clearly the current
 * one. `data-find` carries the key that help uses to find it.
 */
const setting = (key: string) => h('section', { 'data-find': key, style: 'height: 900px' }, key)

/** A page of the application that is long enough to scroll, with two settings on it. */
const AnyPage = defineComponent(() => {
  // Called in the setup, as the shell would, so that help knows the page and the person.
  useStaffHelp()
  return () => [
    h(HelpButton, { style: 'position: fixed' }),
    h(HelpPanel, { ai: true }),
    h(ServerDownBar, { audience: 'staff' }),
    setting('ACCOUNT_TITLE'),
    setting('SET_SEC_LOOK'),
  ]
})

/**
 * Locators look the element up anew at each use, so these can be shared although the dialog comes
 * and goes.
 */
const help = page.getByRole('dialog')
const helpButton = page.getByRole('button', { name: 'Pomoc' })
const search = help.getByRole('textbox')
/**
 * There may be more than one such button in the panel; the first is enough.
 */
const askButton = help.getByRole('button', { name: 'Zapytaj AI' }).first()

beforeEach(async () => {
  await simulate('/reset')
  document.documentElement.lang = 'pl'
  helpPanel.open = false
  serverStatus.value = 'ok'
  // Emptied so that each test loads the help itself, which the test of a failed loading depends
  // on.
  helpContent.value = null
})

test('help opens on the page’s topic for this person’s work, and the back button closes it', async () => {
  const { router } = await renderScreen(AnyPage, { as: 'waiter', path: '/desk' })
  // The spy still calls the real method; it is there to show that closing help doesn't also leave
  // the page.
  const goBack = vi.spyOn(router, 'back')
  await helpButton.click()
  await expect.element(help.getByRole('heading', { name: 'Praca na sali' })).toBeVisible()

  // The contents list topics by role: a waiter sees the one about bills, but not the one about
  // opening hours.
  await help.getByRole('button', { name: 'Spis treści' }).click()
  await expect.element(help).toHaveTextContent('Rachunek i płatność')
  await expect.element(help).not.toHaveTextContent('Godziny otwarcia')
  await help.getByRole('button', { name: 'Pierwsza zmiana' }).click()
  // The kitchen's topic isn't for waiters: its name stands there, but leads nowhere.
  await expect.element(help.getByText('Kuchnia i bar')).toBeVisible()
  await expect.element(help.getByRole('link', { name: 'Kuchnia i bar' })).not.toBeInTheDocument()
  await help.getByRole('link', { name: 'Praca na sali' }).click()
  await expect.element(help.getByRole('heading', { name: 'Nowi goście' })).toBeVisible()

  // Stands for the device's back button. Open help uses it up, so the router's `back` isn't
  // called.
  pressBack(router)
  await expect.element(help).not.toBeInTheDocument()
  expect(goBack).not.toHaveBeenCalled()
})

test('who is told that the server is down can read what to do', async () => {
  await renderScreen(AnyPage, { as: 'courier', path: '/courier' })
  serverStatus.value = 'down'
  // The button stands in the server bar, not in the panel, and opens help at the matching topic.
  await page.getByRole('button', { name: 'Co robić?' }).click()
  await expect.element(help.getByRole('heading', { name: 'Serwer nie odpowiada' })).toBeVisible()
  // Long enough for a question, so it is the missing server that keeps the button disabled.
  await search.fill('Co teraz?')
  await expect.element(askButton).toBeDisabled()
})

test('help opens on the section that the page is scrolled to, and leads back to its place', async () => {
  const { router } = await renderScreen(AnyPage, { as: 'waiter', path: '/settings' })
  await loadHelpContent()
  // Goes past the first section, so the second, with the key SET_SEC_LOOK, is the one on screen.
  scrollTo(0, 1000)
  await helpButton.click()
  await expect.element(help.getByRole('heading', { name: 'Wygląd' })).toHaveClass('help-target')
  // The second of these buttons belongs to the section about the look. It closes help and puts the
  // section's key into the address.
  await help.getByRole('button', { name: 'Pokaż w aplikacji' }).nth(1).click()
  await expect.element(help).not.toBeInTheDocument()
  expect(router.currentRoute.value.fullPath).toBe('/settings?find=SET_SEC_LOOK')
})

test('a chosen section comes to the top, below what is said about the whole topic', async () => {
  // A low window, so that the section can't be in view without scrolling.
  await page.viewport(412, 500)
  await renderScreen(AnyPage, { as: 'waiter', path: '/desk' })
  await helpButton.click()
  await help.getByRole('button', { name: 'Zamówienie' }).click()
  const section = help.getByRole('heading', { name: 'Zamówienie' })
  // The space between the search field and the heading. It is polled, as scrolling takes a moment.
  const below = () =>
    section.element().getBoundingClientRect().top - search.element().getBoundingClientRect().bottom
  await expect.poll(below).toBeLessThan(50)
  // The window's size outlasts the test, so the later ones would run in the low window.
  await page.viewport(412, 892)
})

test('words are found however they are written', async () => {
  await renderScreen(AnyPage, { as: 'kitchen', path: '/kitchen' })
  await helpButton.click()
  // Typed without Polish letters, yet it finds the text with them, and the hit shows the word as
  // the help spells it.
  await search.fill('anulowac pozycje')
  const hit = help.getByRole('button', { name: 'Gdy coś się zmienia' })
  await expect.element(hit.getByText('Anulować')).toBeVisible()
  await hit.click()
  await expect.element(help.getByRole('heading', { name: 'Gdy coś się zmienia' })).toBeInViewport()
  // Choosing a hit empties the search, so that the topic takes the place of the results.
  await expect.element(search).toHaveValue('')

  await search.fill('hulajnoga')
  await expect.element(help).toHaveTextContent('Nic nie znaleziono')
})

test('nothing that the help site sends runs in the application', async () => {
  await renderScreen(AnyPage, { as: 'owner', path: '/desk' })
  const content = await loadHelpContent()
  const [topic] = content?.topics ?? []
  if (!content || !topic) throw new Error('No help')
  // Three ways to run a script, each of which would set the title to `run`, then a style that
  // covers the page, a style sheet that hides it, and a form that asks for a password.
  const html = `<h2 id="safe" class="tip">Bezpiecznie</h2>
    <img src="x" onerror="document.title = 'run'"><script>document.title = 'run'</script>
    <a href="javascript:document.title = 'run'">Link</a>
    <p style="position: fixed; inset: 0">Zasłona</p><style>body { display: none }</style>
    <form action="https://example.com"><input name="password"></form>`
  // Replaces the loaded topics with this one, so the HTML takes the same way to the screen as real
  // help.
  helpContent.value = { ...content, topics: [{ ...topic, html }] }
  // Opens the topic at its `safe` heading, so the markup's own id is used as a target.
  openHelp(topic.slug, 'safe')

  const heading = help.getByRole('heading', { name: 'Bezpiecznie' })
  // Harmless markup has to survive: the class is still there.
  await expect.element(heading).toHaveClass('tip')
  const opened = vi.spyOn(window, 'open')
  await help.getByText('Link').click()
  expect(opened).not.toHaveBeenCalled()
  // The image itself stays, so it is the handler that must be gone. Its source can't be loaded,
  // which would have set off `onerror`.
  await expect.element(help.getByRole('img')).toBeInTheDocument()
  expect(document.title).not.toBe('run')
  // The paragraph's text is shown, but its `style` has no effect, so it can't lie over the
  // application.
  expect(getComputedStyle(help.getByText('Zasłona').element()).position).toBe('static')
  expect(help.element().querySelector('.help-text :is(script, style, form, input)')).toBeNull()
})

test('a question in own words opens the best place and names the others', async () => {
  await renderScreen(AnyPage, { as: 'manager', path: '/manager' })
  await helpButton.click()
  // Two letters are too short for a question.
  await search.fill('Ja')
  await expect.element(askButton).toBeDisabled()
  await search.fill('Jak zmienić hasło?')
  await askButton.click()
  await expect.element(help).toHaveTextContent('W skrócie: Tu zmienisz zdjęcie i hasło.')
  // The exact name keeps headings that merely contain these words from matching.
  await expect
    .element(help.getByRole('heading', { name: 'Twoje konto', exact: true }))
    .toBeVisible()

  // A new text removes the old answer at once, before it is asked, so an answer never stands under
  // another question.
  await search.fill('Hulajnoga?')
  await expect.element(help).not.toHaveTextContent('W skrócie')
  await askButton.click()
  await expect.element(help).toHaveTextContent('Nie ma tego w pomocy.')
  // The array's length is compared too, so typing alone sent nothing: two clicks, two requests. Of
  // the bodies, only the fields named here are checked.
  expect(await requestsTo('POST /assistant/help')).toMatchObject([
    { body: { text: 'Jak zmienić hasło?', lang: 'pl' } },
    { body: { text: 'Hulajnoga?' } },
  ])
})

test('a rating shows once the server has taken it', async () => {
  await renderScreen(AnyPage, { as: 'manager', path: '/manager' })
  await helpButton.click()
  await search.fill('Jak zmienić hasło?')
  await askButton.click()
  const good = help.getByRole('button', { name: 'Dobra odpowiedź' })
  // The first rating is refused, the second goes through.
  await simulate('/fault', { path: '/assistant/rate', status: 403, error: 'FORBIDDEN', times: 1 })
  await good.click()
  // Waits until the rating was sent; the button isn't pressed before the click either, so checking
  // at once would prove nothing.
  await expect.poll(() => requestsTo('POST /assistant/rate')).toHaveLength(1)
  await expect.element(good).toHaveAttribute('aria-pressed', 'false')
  await good.click()
  await expect.element(good).toHaveAttribute('aria-pressed', 'true')
})

test('who reads another language is told when a topic is in Polish only', async () => {
  // Set before rendering, with a region, so the help has to find English from `en-GB`.
  document.documentElement.lang = 'en-GB'
  await renderScreen(AnyPage, { as: 'owner', path: '/owner/hours' })
  await helpButton.click()
  await expect.element(help).toHaveTextContent('tylko po polsku')
  // This topic has an English text, so the note goes away: it depends on the topic, not on the
  // reader's language alone.
  await help.getByRole('button', { name: 'Settings and your account' }).click()
  await expect.element(help).toHaveTextContent('Change your photo')
  await expect.element(help).not.toHaveTextContent('tylko po polsku')
})

test('help that can’t be loaded says so and can be tried again', async () => {
  // The content was emptied before the test, so opening help has to load it, here from a place
  // that has none.
  window.runtimeConfig = { ...window.runtimeConfig, helpBaseUrl: '/nowhere' }
  await renderScreen(AnyPage, { as: 'waiter', path: '/desk' })
  await helpButton.click()
  await expect.element(help).toHaveTextContent('Nie udało się wczytać pomocy')
  // Changed between the two attempts, so the retry passes only if it reads the setting anew.
  window.runtimeConfig = { ...window.runtimeConfig, helpBaseUrl: '' }
  await help.getByRole('button', { name: 'Spróbuj ponownie' }).click()
  await expect.element(help.getByRole('button', { name: 'Praca na sali' })).toBeVisible()
})
