/*
 * Measures taps and live events on screens with long lists. The two tables hold the cases as plain
 * data, and their keys become the labels of the printed figures. Both measurements open a case the
 * same way: fill a new venue, sign in, and click through to the list. From there taps go to the
 * shared tap timer, and events to the thread-time measurement of the evening.
 */
import type { Browser, Page } from 'playwright'
import { MeasuredVenue, slowTablet } from './browser.ts'
import { eventCost } from './evening.ts'
import { tapTime } from './taps.ts'

/** A screen that lists much, in a venue that has so much of it. */
interface LongList {
  person: string
  path: string
  big?: { dishes?: number; cards?: number; planned?: number; visits?: number }
  /** The buttons that lead to the list. */
  way?: string[]
}

/**
 * Without `back`, `target` must match at least seven elements that can be tapped one after
 * another, since each round takes the next. With `back`, the first match is tapped every time.
 */
interface TappedList extends LongList {
  target: string
  /** The tap changes how many elements match this. */
  changed: string
  /** The button that undoes the tap before the next one. */
  back?: string
}

/**
 * The event is raised seven times on the same open page, so it has to work when it is repeated.
 */
interface LiveList extends LongList {
  /** What happens, as `platform/README.md` lists it. */
  event: [path: string, body?: object]
  /**
   * Raised once the list is open and before anything is measured, for what `big` has no count for.
   */
  before?: [path: string, body?: object]
}

/**
 * `changed` has to match other elements after each tap, or the timer waits on. That is why many of
 * these selectors name a state: an opened card is matched by `aria-expanded=true`, while its
 * closed neighbours are not.
 */
export const tappedLists: Record<string, TappedList> = {
  'till, 400 dishes': {
    person: 'manager',
    path: '/takeout',
    big: { dishes: 400 },
    way: ['Sprzedaż przy ladzie', 'DODATKI'],
    // A dish with a choice would ask first.
    target: '.till-tile button:enabled:not(:has(.till-tile__foot .v-icon))',
    changed: '.sale-line',
  },
  'menu editor, 400 dishes': {
    person: 'owner',
    path: '/owner/menu',
    big: { dishes: 400 },
    target: '.menu-card__name',
    changed: '.menu-card__name[aria-expanded=true]',
  },
  'tick in the whole menu, 400 dishes': {
    person: 'owner',
    path: '/owner/menu-bulk?tab=prep',
    big: { dishes: 400 },
    target: '.bulk-row input:enabled',
    changed: '.bulk-row--changed',
  },
  'stock cards, 300': {
    person: 'supply',
    path: '/products',
    big: { cards: 300 },
    target: '.stock-row__name',
    changed: '.stock-row__name[aria-expanded=true]',
  },
  'preparation plan, 150 lines': {
    person: 'manager',
    path: '/prep',
    big: { planned: 150 },
    target: '.task-recipe__open',
    changed: '.task-recipe__open[aria-expanded=true]',
  },
  "the journal of 300 visits, opened from the manager's tiles": {
    person: 'manager',
    path: '/manager',
    big: { visits: 300 },
    target: 'a[href="/journal"]',
    changed: '.visit',
    back: '[data-back-arrow]',
  },
  "a visit's card among 300": {
    person: 'manager',
    path: '/journal',
    big: { visits: 300 },
    target: '.visit__toggle',
    changed: '.visit__toggle[aria-expanded=true]',
  },
  'ninety days of sales': {
    person: 'owner',
    path: '/stats',
    target: '[value="90"]',
    // The button is pressed at once; the figures come after it.
    changed: '.office-page:has(.heat) .v-btn--active[value="90"]',
    back: '[value="30"]',
  },
  "the cook's 150 things to make ahead": {
    person: 'kitchen',
    path: '/kitchen',
    big: { planned: 150 },
    target: '[data-kds-tab=production]',
    changed: '[data-tab=production] .batch',
    back: '[data-kds-tab=orders]',
  },
}

/**
 * Events go to the simulation as a path and a body; without a body, an empty object is sent.
 */
export const liveLists: Record<string, LiveList> = {
  'the journal of 300 visits': {
    person: 'manager',
    path: '/journal',
    big: { visits: 300 },
    event: ['/guest/order', { table: '4' }],
  },
  '40 takeout orders': {
    person: 'manager',
    path: '/takeout',
    before: ['/guest/takeout', { count: 40 }],
    event: ['/guest/takeout'],
  },
  'preparation plan, 150 lines': {
    person: 'manager',
    path: '/prep',
    big: { planned: 150 },
    event: ['/big-venue', { tables: 0, planned: 1 }],
  },
}

async function openList(
  browser: Browser,
  appUrl: string,
  { person, path, big, way = [] }: LongList,
) {
  const venue = new MeasuredVenue(appUrl)
  const { page, devtools } = await slowTablet(browser)
  // The list's own counts come last and so win over the defaults: `{ dishes: 400 }` gives one
  // table, no tickets and 400 dishes. A list without `big` gets the defaults alone.
  await venue.simulate('/big-venue', { tables: 1, tickets: 0, ...big })
  await venue.open(page, person, path)
  // The order matters, as a later button may appear only after the earlier click. Each click waits
  // for its button.
  for (const name of way) await button(page, name).click()
  return { venue, page, devtools }
}

function button(page: Page, name: string) {
  // A step may be a button or a tab. A text name also matches as part of a longer one, so
  // `first()` keeps the click from failing on several matches.
  return page.getByRole('button', { name }).or(page.getByRole('tab', { name })).first()
}

/** From the finger to what it changes on screen, in ms. */
export async function listTap(browser: Browser, appUrl: string, list: TappedList) {
  const { page } = await openList(browser, appUrl, list)
  const { target, changed, back } = list
  // Handing over a function also changes which element is tapped, so it stays undefined when there
  // is no way back. The half second lets the screen settle before the next tap.
  const after = back
    ? async () => {
        await page.locator(back).click()
        await page.waitForTimeout(500)
      }
    : undefined
  const time = await tapTime(page, { targets: page.locator(target), changed, after })
  await page.context().close()
  return time
}

/** The thread time that one live event costs the page, in ms. */
export async function listEvent(browser: Browser, appUrl: string, list: LiveList) {
  const { venue, page, devtools } = await openList(browser, appUrl, list)
  if (list.before) await venue.simulate(...list.before)
  // Covers both the first load and whatever `before` set going, so that neither is counted as the
  // event's cost.
  await page.waitForTimeout(4000)
  const cost = await eventCost(devtools, page, () => venue.simulate(...list.event))
  await page.context().close()
  return cost
}
