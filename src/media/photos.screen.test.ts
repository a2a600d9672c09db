/*
 * Paints test photos on a canvas and sends them through compressPhoto and the crop dialog, then
 * reads the results back as sizes, bytes or pixels. The two colour halves tell later which part of
 * a picture was kept. Sizes are measured through decodeImage, the same reader that the media code
 * uses. The dialog is walked through three files in order: one is confirmed, one cannot be opened
 * and is skipped, and the last is cancelled.
 */
import { expect, test } from 'vitest'
import { renderScreen } from '../../tests/screens/renderScreen'
import { compressPhoto } from './compressPhoto'
import { decodeImage } from './decodeImage'
import MediaPhotoCropDialog from './MediaPhotoCropDialog.vue'

/** A picture whose left half is red and whose right half is green. */
async function photo(name: string, width: number, height: number, noise = false) {
  const canvas = new OffscreenCanvas(width, height)
  const surface = canvas.getContext('2d')
  if (!surface) throw new Error('no canvas context')
  surface.fillStyle = 'red'
  surface.fillRect(0, 0, width / 2, height)
  surface.fillStyle = 'lime'
  surface.fillRect(width / 2, 0, width / 2, height)
  // Two flat colours pack into very few bytes; the noise makes a PNG heavy enough to test a byte
  // limit.
  if (noise) {
    const pixels = surface.getImageData(0, 0, width, height)
    // Every fourth byte is alpha and is forced to 255, so the picture stays opaque. The others
    // follow a fixed pattern, the same on each run: at 1 gives 7919 % 251 = 138.
    for (let at = 0; at < pixels.data.length; at++)
      pixels.data[at] = ((at * 7919) % 251) | (at % 4 === 3 ? 255 : 0)
    surface.putImageData(pixels, 0, 0)
  }
  // The name alone decides the format: whatever doesn't end in .png is written as JPEG.
  const type = name.endsWith('.png') ? 'image/png' : 'image/jpeg'
  return new File([await canvas.convertToBlob({ type, quality: 1 })], name, { type })
}

const sizeOf = async (file: File) => {
  const { width, height } = await decodeImage(file)
  return [width, height]
}

test('a photo travels small, and what needs no change stays as it was', async () => {
  const small = await photo('danie.jpg', 800, 600)
  // toBe asks for the very same File object, so an equal copy written anew would fail.
  expect(await compressPhoto(small)).toBe(small)

  const large = await photo('danie.jpg', 4000, 3000)
  // The longer side is brought to 2048: 4000 × 0.512 = 2048 and 3000 × 0.512 = 1536.
  expect(await sizeOf(await compressPhoto(large))).toEqual([2048, 1536])
  // Here the shorter side is brought to 2048, so the longer one becomes 4000 × 2048 / 3000 =
  // 2730.7, rounded to 2731.
  expect(await sizeOf(await compressPhoto(large, 2048, 0.82, { axis: 'shorter' }))).toEqual([
    2731, 2048,
  ])

  const drawing = await compressPhoto(await photo('plan.png', 3000, 100))
  expect([drawing.name, drawing.type]).toEqual(['plan.png', 'image/png'])

  // Over the byte limit a PNG comes back as a JPEG, and its name has to change with its type.
  const heavy = await compressPhoto(await photo('skan.png', 900, 900, true), 2048, 0.82, {
    maxBytes: 60_000,
  })
  expect([heavy.name, heavy.type]).toEqual(['skan.jpg', 'image/jpeg'])

  const invoice = new File(['%PDF'], 'faktura.PDF')
  expect(await compressPhoto(invoice, 10)).toBe(invoice)
  // A picture that can't be decoded is handed back untouched instead of failing the call.
  const broken = new File(['?'], 'zdjecie.heic')
  expect(await compressPhoto(broken)).toBe(broken)
})

test('a small photo loses its place, too', async () => {
  const bare = await (await photo('danie.jpg', 80, 60)).arrayBuffer()
  const place = new TextEncoder().encode('Exif\0\0 52.2297 21.0122')
  // A segment of its own, right behind the start of the picture.
  const head = [0xff, 0xe1, 0, place.length + 2]
  // The first two bytes mark the start of a JPEG, so the segment must go behind them. Its length
  // field counts its own two bytes, hence the + 2, and the high byte can stay 0 while the text is
  // this short.
  const parts = [bare.slice(0, 2), new Uint8Array(head), place, bare.slice(2)]
  const taken = new File(parts, 'danie.jpg', { type: 'image/jpeg' })
  const sent = await compressPhoto(taken)
  expect(await sizeOf(sent)).toEqual([80, 60])
  // Shows that the text was in the file to begin with; otherwise the next check would pass without
  // proving anything.
  expect(await taken.text()).toContain('21.0122')
  expect(await sent.text()).not.toContain('21.0122')
})

test('guests see the chosen part of each photo', async () => {
  const files = [
    await photo('a.jpg', 1200, 400),
    new File(['?'], 'b.heic', { type: 'image/heic' }),
    await photo('c.jpg', 600, 600),
  ]
  const { getByRole, getByText, emitted, baseElement } = await renderScreen(MediaPhotoCropDialog, {
    props: { modelValue: true, files, aspect: 1, outWidth: 90 },
  })
  await expect.element(getByText('1 / 3')).toBeVisible()
  const frame = baseElement.querySelector('[data-photo-crop-frame]')
  // The drag must wait for the picture, which comes into the frame only after it has been read.
  await expect.poll(() => frame?.querySelector('img')).toBeTruthy()
  // Dragged to the right, the left end comes into the frame.
  const finger = { pointerId: 1, bubbles: true, clientX: 100, clientY: 100 }
  frame?.dispatchEvent(new PointerEvent('pointerdown', finger))
  // The move of 800 px goes far enough to reach the left end. A square cut from 1200 × 400 is 400
  // wide there, well within the 600 px that are red.
  frame?.dispatchEvent(new PointerEvent('pointermove', { ...finger, clientX: 900 }))
  frame?.dispatchEvent(new PointerEvent('pointerup', finger))
  const confirm = getByRole('button', { name: 'Zatwierdź' }).element() as HTMLElement
  confirm.click()
  // A second tap, before the next photo is there, leaves that one out no more.
  confirm.click()
  await expect.element(getByText('2 / 3')).toBeVisible()
  // The second file holds no picture: it can't be confirmed, only skipped, and the walk goes on.
  await expect.element(getByRole('alert')).toHaveTextContent('Nie udało się otworzyć')
  await expect.element(getByRole('button', { name: 'Zatwierdź' })).toBeDisabled()
  await getByRole('button', { name: 'Pomiń' }).click()
  await expect.element(getByText('3 / 3')).toBeVisible()
  await getByRole('button', { name: 'Anuluj' }).click()

  expect(emitted('update:modelValue')).toEqual([[false]])
  const [[dataUrl] = ['']] = emitted<[string]>('cropped') ?? []
  // One picture in all: the double tap counts once, and neither the skipped nor the cancelled
  // photo is given out.
  expect(emitted('cropped')).toHaveLength(1)
  const image = await createImageBitmap(await (await fetch(dataUrl)).blob())
  const surface = new OffscreenCanvas(90, 90).getContext('2d')
  surface?.drawImage(image, 0, 0)
  // Both edges of the 90 px result must be red. The fallback values give 0 - 255, so a missing
  // surface fails the check.
  for (const x of [5, 85]) {
    const [red = 0, green = 255] = surface?.getImageData(x, 45, 1, 1).data ?? []
    expect(red - green).toBeGreaterThan(200)
  }
})
