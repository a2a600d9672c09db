/*
 * Renders a help topic whose markup bears a class that the page styles as a fixed cover, and
 * checks that the cover stays within the article.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../../tests/screens/renderScreen'
import HelpTopicText from './HelpTopicText.vue'

test('a text of the help stays in its own place, whatever classes it bears', async () => {
  const cover = document.createElement('style')
  cover.textContent = '.cover { position: fixed; inset: -50px; z-index: 9999 }'
  document.head.append(cover)
  const html = '<p>Jak otworzyć dzień</p><div class="cover">Podaj hasło</div>'
  const topic = { slug: 'dzien', title: 'Dzień', html, screen: '*', search: [] }
  const { baseElement } = await renderScreen(HelpTopicText, { props: { topic } })
  const article = baseElement.querySelector('article') as HTMLElement
  const { bottom } = article.getBoundingClientRect()
  expect(article.textContent).toContain('Podaj hasło')
  // Were the div fixed to the window, it would reach past every edge and be hit here, ten pixels
  // below the article.
  const below = document.elementFromPoint(100, bottom + 10)
  expect(article.contains(below)).toBe(false)
  cover.remove()
})
