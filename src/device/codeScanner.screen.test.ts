/*
 * Puts the scanner through its work in a browser, with codes drawn on a canvas that serve as a
 * photo or as the camera's stream. The decoder is the real one, so a result shows that the picture
 * was truly read. All tests share one scanner, which keeps its decoder once that has loaded.
 */
import { BarcodeFormat } from '@zxing/library'
import { beforeAll, expect, test, vi } from 'vitest'
import { printCode, type Print } from '../../tests/screens/printCode'
import { scanFormatName, useCodeScanner } from './codeScanner'

const { scanFromImage, scanFromCamera } = useCodeScanner()

function photoOf(picture: HTMLCanvasElement): Promise<Blob> {
  return new Promise((resolve, reject) => {
    // `toBlob` gives null for a picture that it can't encode; the test then fails here and not
    // inside the scanner.
    picture.toBlob((photo) => (photo ? resolve(photo) : reject(new Error('No photo'))))
  })
}

beforeAll(() => {
  // The decoder tells the console about every attempt.
  vi.spyOn(console, 'warn').mockReturnValue()
})

// One row for each version of a photo that `scanFromImage` tries in turn.
test.each<[string, Print]>([
  ['a sharp photo', {}],
  ['a large photo of newsprint, once it is smaller', { width: 3000, dotted: true }],
  ['a washed-out print, once its contrast is stretched', { ink: '#ddd', paper: '#eee' }],
])('reads the code on %s', async (_, print) => {
  const photo = await photoOf(printCode('111111', print))
  await expect(scanFromImage(photo)).resolves.toEqual({ value: '111111', format: 'QR_CODE' })
})

test('says so when there is no code', async () => {
  const photo = await photoOf(printCode('111111', { ink: '#fff' }))
  // This error comes only after all three versions have been tried.
  await expect(scanFromImage(photo)).rejects.toThrow('NO_CODE_DETECTED')
})

test('names formats that it does not know OTHER', () => {
  // A number is looked up in the names passed along, while a string is only put in capitals.
  // MAXICODE has a name there, but is not among the scanner's own formats.
  expect(scanFormatName(BarcodeFormat.EAN_13, BarcodeFormat)).toBe('EAN_13')
  expect(scanFormatName('ean_8')).toBe('EAN_8')
  expect(scanFormatName(BarcodeFormat.MAXICODE, BarcodeFormat)).toBe('OTHER')
})

test('reports what the camera sees until it is stopped, and nothing after that', async () => {
  // Browsers let a muted video play without a tap.
  const video = Object.assign(document.createElement('video'), { muted: true })
  const openCamera = vi.spyOn(navigator.mediaDevices, 'getUserMedia')
  openCamera.mockImplementation(async () => printCode('222222').captureStream())
  const coupon = vi.fn()
  const stop = await scanFromCamera(video, coupon)
  await expect.poll(() => coupon.mock.lastCall).toEqual([{ value: '222222', format: 'QR_CODE' }])
  stop()
  // The count is fixed right after the stop. The second scan then runs until it has reported at
  // least twice, which gives a late report to the first callback time to show up.
  const seen = coupon.mock.calls.length

  const next = vi.fn()
  const stopNext = await scanFromCamera(video, next)
  await expect.poll(() => next.mock.calls.length).toBeGreaterThan(1)
  stopNext()
  expect(coupon).toHaveBeenCalledTimes(seen)
})

test('a camera that may not be used is told to the screen', async () => {
  const refusal = new DOMException('Permission denied', 'NotAllowedError')
  vi.spyOn(navigator.mediaDevices, 'getUserMedia').mockRejectedValue(refusal)
  const showError = vi.fn()
  const stop = await scanFromCamera(document.createElement('video'), vi.fn(), showError)
  // The refusal goes to the callback and the call still resolves, with a function that does
  // nothing.
  expect(showError).toHaveBeenCalledExactlyOnceWith(refusal)
  stop()
  // The missing element is found before the `try`, so this one does reject.
  await expect(scanFromCamera(null, vi.fn())).rejects.toThrow('NO_VIDEO_ELEMENT')
})
