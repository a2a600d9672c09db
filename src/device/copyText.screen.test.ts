/*
 * Takes the clipboard away, so that `copyText` has to mark a passing element and copy that.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { copyText } from './copyText'

test('a page without a clipboard copies all the same, and leaves nothing behind', async () => {
  vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as never)
  const copied = vi.fn()
  // While the event runs the element is still selected, so the selection is the text being copied.
  document.addEventListener('copy', () => copied(String(getSelection())))
  const button = document.createElement('button')
  button.textContent = 'Kopiuj'
  const done = vi.fn()
  button.addEventListener('click', async () => done(await copyText('http://10.0.0.5:3105/t/1')))
  document.body.append(button)
  // Browsers allow `execCommand('copy')` only on a user's gesture, hence a real click.
  await page.getByRole('button', { name: 'Kopiuj' }).click()
  await expect.poll(() => done.mock.calls).toEqual([[true]])
  expect(copied).toHaveBeenCalledExactlyOnceWith('http://10.0.0.5:3105/t/1')
  expect(document.body.textContent).not.toContain('3105')
})
