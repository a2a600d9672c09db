/*
 * Runs squareThumbnail on a drawn picture and reads pixels of the result, then feeds it data that
 * can't be decoded.
 */
import { expect, test } from 'vitest'
import { squareThumbnail } from './squareThumbnail'

/** 400 × 300 px: a green square between two red margins. */
const photo = `data:image/svg+xml,${encodeURIComponent(`
  <svg xmlns="http://www.w3.org/2000/svg" width="400" height="300">
    <rect width="400" height="300" fill="red" /><rect x="50" width="300" height="300" fill="lime" />
  </svg>`)}`

test('a thumbnail is the middle of the photo', async () => {
  const image = new Image()
  image.src = await squareThumbnail(photo, 100)
  await image.decode()
  expect([image.naturalWidth, image.naturalHeight]).toEqual([100, 100])

  const surface = document.createElement('canvas').getContext('2d')
  surface?.drawImage(image, 0, 0)
  // The middle square starts at 50 and is 300 wide, all green. Were the whole width squeezed in, x
  // = 2 would show the red at 8.
  for (const x of [2, 50, 97]) {
    const [red = 255, green = 0] = surface?.getImageData(x, 50, 1, 1).data ?? []
    expect(green - red).toBeGreaterThan(200)
  }
})

test('what is no picture is refused', async () => {
  await expect(squareThumbnail('data:image/png;base64,AAAA')).rejects.toThrow('image decode failed')
})
