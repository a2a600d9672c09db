import type { Page } from 'playwright'

/** What is wider than its place, of the page itself and all that matches the selector. */
export function cutNames(page: Page, selector: string): Promise<string[]> {
  return page.evaluate((names) => {
    const isWide = ({ scrollWidth, clientWidth }: Element) => scrollWidth > clientWidth + 1
    return [document.documentElement, ...document.querySelectorAll(names)]
      .filter(isWide)
      .map((one) => one.outerHTML.slice(0, 200))
  }, selector)
}
