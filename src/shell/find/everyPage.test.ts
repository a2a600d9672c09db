import { expect, test } from 'vitest'
import { navCatalogue } from './navCatalogue'
import { settingsCatalogue } from './settingsCatalogue'

const pages = import.meta.glob<string>('../../pages/**/*.vue', {
  query: '?raw',
  import: 'default',
  eager: true,
})

const reachedOtherwise = [
  // The platform's own people have no venue to search in.
  '/admin/support',
  // The home page of each role, by the first button of every screen.
  '/bar',
  '/courier',
  '/kitchen',
  // The printer's page leads to that of the other make, where the venue has one.
  '/manager/printer-posnet',
  // The hardware page has the devices on a tab.
  '/owner/devices',
  // Steps of setting the venue up, reached from the list of what is left.
  '/owner/setup-channels',
  '/owner/setup-hours',
  '/owner/setup-openers',
  '/owner/setup-rules',
  '/owner/setup-staff',
  // A group of the home pages.
  '/purchases',
  '/waiter',
]

test('whoever is signed in finds every page by searching for it', () => {
  const addresses = Object.entries(pages)
    .filter(([, page]) => page.includes('requiresAuth: true'))
    .map(([file]) => file.replace('../../pages', '').replace(/(\/index)?\.vue$/, ''))
  const found = new Set([...navCatalogue, ...settingsCatalogue].map(({ to }) => to.split('?')[0]))
  expect(addresses.filter((address) => !found.has(address)).toSorted()).toEqual(reachedOtherwise)
})
