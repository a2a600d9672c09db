/*
 * Follows a text to the phone's share sheet or to a download, with the plug-ins and the link's
 * click replaced. The tests depend on their order: they begin inside the phone shell, and the last
 * one leaves it for good.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { enterPhoneShell } from '../../../tests/screens/phoneShell'

const saveText = vi.fn(async () => ({ uri: 'file:///menu.csv' }))
const share = vi.fn(async () => ({}))
const leavePhoneShell = enterPhoneShell({ MorentaFiles: { saveText }, Share: { share } })
/**
 * Imported only here, since a static import would run before the shell is set up.
 */
const { saveTextFile } = await import('./saveTextFile')

let download: { address: string; name: string } | undefined
vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (
  this: HTMLAnchorElement,
) {
  // Keeps what the link held at the click, and no real download starts.
  download = { address: this.href, name: this.download }
})

afterEach(() => {
  download = undefined
  vi.clearAllMocks()
})

/** What the browser would write to the disk. */
async function downloaded() {
  if (!download) return null
  // The address still works, as `downloadFile` revokes it only after five seconds.
  const file = await fetch(download.address)
  // By default the decoder drops a byte-order mark, and the last test could not see it.
  const text = new TextDecoder('utf-8', { ignoreBOM: true }).decode(await file.arrayBuffer())
  return { name: download.name, type: file.headers.get('content-type'), text }
}

test('a phone saves the file and offers it to other applications', async () => {
  await saveTextFile('danie;12,50', 'menu.csv', 'Menu')
  expect(saveText).toHaveBeenCalledWith({ text: 'danie;12,50', fileName: 'menu.csv' })
  expect(share).toHaveBeenCalledWith({
    title: 'Menu',
    files: ['file:///menu.csv'],
    dialogTitle: 'Menu',
  })
  expect(await downloaded()).toBeNull()
})

test('a phone that cannot save the file offers it as a download', async () => {
  // Fails a single save; later calls succeed again.
  saveText.mockRejectedValueOnce(new Error('No space left'))
  await saveTextFile('danie;12,50', 'menu.csv')
  expect(await downloaded()).toMatchObject({ name: 'menu.csv', text: 'danie;12,50' })
})

test('a browser downloads the text unchanged, with its byte-order mark', async () => {
  leavePhoneShell()
  await saveTextFile('\ufeff<a>ż</a>', 'faktura.xml', 'Faktura', 'application/xml')
  expect(await downloaded()).toEqual({
    name: 'faktura.xml',
    type: 'application/xml',
    text: '\ufeff<a>ż</a>',
  })
  expect(saveText).not.toHaveBeenCalled()
})
