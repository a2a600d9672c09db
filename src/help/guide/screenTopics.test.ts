/*
 * Checks how a path is matched with a topic's patterns, and which topic wins when several fit. The
 * content and the configuration are shared module state, so the tests set them directly.
 */
import { afterEach, expect, test } from 'vitest'
import { helpContent } from './helpContent'
import { configureHelp, helpTopicBySlug } from './helpTopics'
import type { HelpTopic } from './records'
import { helpTopicForRoute, matchesScreenPattern } from './screenTopics'

const everything = { app: 'qesh', apps: ['qesh'] }
// One test narrows what may be read; without this, that would leak into tests after it.
afterEach(() => configureHelp(everything))

test.each([
  ['/owner/*', '/owner/menu', true],
  ['/owner/*', '/owner', false],
  ['/owner/*', '/owner/menu/bulk', false],
  ['/desk?as=bar', '/desk/', true],
  ['/', '/', true],
  ['/', '/desk', false],
  ['*', '/anything/at/all', true],
])('%s and %s: %s', (pattern, path, matches) => {
  expect(matchesScreenPattern(pattern, path)).toBe(matches)
})

function topic(slug: string, facts: Partial<HelpTopic>): HelpTopic {
  return {
    slug,
    title: '',
    lead: '',
    group: '',
    screen: '',
    toc: [],
    html: '',
    search: [],
    ...facts,
  }
}

test('a screen opens the closest topic that its reader may read', () => {
  const topics = [
    topic('general', { screen: '*', order: 1 }),
    topic('guests', { screen: '/owner/menu', order: 1, app: 'guest' }),
    topic('any-page', { screen: '/owner/*', order: 20 }),
    topic('menu', { screen: '/', screens: ['/owner/menu', '/manager/menu'], order: 10 }),
    topic('menu-too', { screen: '/owner/menu', order: 10 }),
  ]
  helpContent.value = { lang: 'pl', topics, groups: [], find: {} }
  // "menu" and "menu-too" tie at 10, and the stable sort keeps the one listed first.
  expect(helpTopicForRoute('/owner/menu')?.slug).toBe('menu')
  expect(helpTopicForRoute('/owner/staff')?.slug).toBe('any-page')
  // `screens` replaces `screen`, so the "/" of "menu" is not looked at.
  expect(helpTopicForRoute('/')).toBeUndefined()
  expect(helpTopicBySlug('general')).toBeDefined()
  expect(helpTopicBySlug('guests')).toBeUndefined()

  configureHelp({ ...everything, canRead: ({ slug }) => slug !== 'menu' })
  expect(helpTopicForRoute('/owner/menu')?.slug).toBe('menu-too')
})
