/*
 * Puts the photo card designer on a real browser page and follows a photo from the file input to
 * the printed page, whose code is then read back. The tests press what an owner would press and
 * look at the result through `card`, the same `usePhotoCard` state the component draws from.
 * Photos are drawn on the spot, so no picture files are needed. Canvas methods replaced by one
 * test are put back before the next.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { defineComponent, h } from 'vue'
import { readCode } from '../../../tests/screens/readCode'
import { renderScreen } from '../../../tests/screens/renderScreen'
import PhotoCardDesigner from './PhotoCardDesigner.vue'
import { usePhotoCard } from './usePhotoCard'

const table = { id: 'stolik-4', label: '4', roomName: 'Sala główna' }
/**
 * The random part tells this run's code from any other, and the escaped `%2B` must come back
 * exactly as written: a link decoded on its way into the code would no longer be equal.
 */
const link = `https://menu.example/t/demo/${crypto.randomUUID()}?k=${'a%2B'.repeat(8)}`

afterEach(() => vi.restoreAllMocks())

/** Where the table codes' page has it, with one table of its own. */
async function showDesigner() {
  let card: ReturnType<typeof usePhotoCard> | undefined
  const place = defineComponent(() => {
    card = usePhotoCard(() => ({
      tables: [table],
      links: { [table.id]: link },
      showRooms: true,
      texts: ['Zeskanuj i zamów', 'Scan and order', 'Scannen und bestellen'],
    }))
    return () => card && h(PhotoCardDesigner, { card })
  })
  const screen = await renderScreen(place, { as: 'owner' })
  // `choose` keeps a photo only while `on` is true, so this mode has to be entered before a file
  // is uploaded.
  await page.getByRole('button', { name: 'Na moim obrazku' }).click()
  if (!card) throw new Error('Nothing was shown')
  return { ...screen, card }
}

/** A dark photo full of things. */
async function photo(width: number, height: number) {
  const canvas = new OffscreenCanvas(width, height)
  const surface = canvas.getContext('2d')
  if (!surface) throw new Error('Nothing to draw on')
  // The remainders scatter the patches over the whole surface: on 4000 by 3000, patch 11 lies at
  // 169, 2321.
  for (let at = 0; at < 400; at++) {
    surface.fillStyle = `hsl(${(at * 67) % 360} 60% 30%)`
    surface.fillRect((at * 379) % width, (at * 211) % height, width / 8, height / 8)
  }
  return new File([await canvas.convertToBlob({ type: 'image/jpeg' })], 'sala.jpg')
}

const choose = (file: File) => page.elementLocator(chooser()).upload(file)
function chooser() {
  const input = document.querySelector('[data-photo-file-input]')
  if (!input) throw new Error('No file can be chosen')
  return input
}

async function sizeOf(address = '') {
  const picture = new Image()
  picture.src = address
  await picture.decode()
  return [picture.naturalWidth, picture.naturalHeight]
}

test('the card goes where the finger lays it, and a camera reads it at every size', async () => {
  const { card } = await showDesigner()
  const preview = page.getByRole('img', { name: 'Na moim obrazku' })
  await expect.element(preview).toBeVisible()
  expect(card.ready).toBe(false)
  // Longer than `longestSide`, so it is also shrunk on the way in, to 2400 by 1800.
  await choose(await photo(4000, 3000))
  await expect.element(page.getByRole('slider', { name: 'Wielkość kodu' })).toBeVisible()

  const canvas = preview.element()
  const { left, top, width, height } = canvas.getBoundingClientRect()
  const finger = (type: string, x: number, y: number) =>
    canvas.dispatchEvent(
      new PointerEvent(type, {
        pointerId: 7,
        clientX: left + x * width,
        clientY: top + y * height,
        bubbles: true,
      }),
    )
  finger('pointerdown', 0.5, 0.5)
  finger('pointermove', 0.25, 0.75)
  expect(card.placement.cx).toBeCloseTo(0.25)
  expect(card.placement.cy).toBeCloseTo(0.75)
  // Beyond the edge the card stops at 1 and 0. The last move comes after the finger was lifted and
  // must change nothing.
  finger('pointermove', 1.5, -1)
  finger('pointerup', 1.5, -1)
  finger('pointermove', 0.5, 0.5)
  expect(card.placement).toMatchObject({ cx: 1, cy: 0 })

  // The card still lies in the upper right corner. At 0.3 it is 315 of the page's 1050 pixels wide
  // and its code about 277, which print at about 470.
  for (const size of [0.3, 0.7, 0.95]) {
    card.placement.size = size
    expect(await readCode(card.page(table) ?? '')).toBe(link)
  }
  // 300 dpi on half a sheet of A4.
  expect(await sizeOf(card.page(table))).toEqual([1785, 2516])
  expect(card.page({ ...table, id: 'bez-kodu' })).toBeUndefined()
})

test('a phone with little memory prints a plainer page that is read all the same', async () => {
  const { card } = await showDesigner()
  await choose(await photo(600, 800))
  await expect.poll(() => card.ready).toBe(true)
  // What a browser answers that has no room for the surface.
  const encode = vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL')
  // Only the first try, at density 1.7, gets this answer. The second reaches the real method at
  // density 1, hence 1050 by 1480.
  encode.mockReturnValueOnce('data:,')
  const plain = card.page(table)
  expect(await sizeOf(plain)).toEqual([1050, 1480])
  expect(await readCode(plain ?? '')).toBe(link)
  // Now both densities fail, and there is nothing left to fall back on.
  encode.mockReturnValue('data:,')
  expect(() => card.page(table)).toThrow('POSTER_TOO_LARGE')
})

test('a file that is no picture is refused beside the button, and the photo before stays', async () => {
  const { card } = await showDesigner()
  await choose(await photo(600, 800))
  await expect.poll(() => card.ready).toBe(true)
  await choose(new File(['?'], 'sala.heic'))
  const refusal = page.getByText('Nie udało się otworzyć tego pliku jako obrazka.')
  await expect.element(refusal).toBeVisible()
  expect(card.ready).toBe(true)

  // Leaving this mode drops both the photo and the refusal, so coming back starts empty.
  await page.getByRole('button', { name: 'Wróć do zwykłych kartek' }).click()
  await page.getByRole('button', { name: 'Na moim obrazku' }).click()
  await expect.element(refusal).not.toBeInTheDocument()
  expect(card.ready).toBe(false)
})
