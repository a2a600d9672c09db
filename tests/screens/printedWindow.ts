import { afterEach, vi } from 'vitest'

const open = vi.spyOn(window, 'open')

/** The window with the document that was printed last; it closes at the end of the test. */
export function printedWindow(): Window {
  const opened = open.mock.results.at(-1)?.value
  if (!opened) throw new Error('No window was opened')
  return opened
}

afterEach(() => {
  open.mock.results.at(-1)?.value?.close()
})
