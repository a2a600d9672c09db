/*
 * Holds the state of a photo being cropped and passes the arithmetic on to `./crop`. `show` loads
 * a file, `move` and `zoom` change the crop, `style` draws it and `cut` exports it. All of them
 * rely on `size`, which a `ResizeObserver` keeps equal to the frame.
 */
import { computed, onBeforeUnmount, ref, shallowRef, watch, type Ref } from 'vue'
import { centred, croppedStyle, keepCovered, shownPart, zoomTo, type Crop } from './crop'

/** One photo at a time behind a frame, which the finger moves and enlarges. */
export function usePhotoCrop(frame: Readonly<Ref<HTMLElement | null>>) {
  /** Nothing while a file is being read, or when the device can't. */
  const picture = shallowRef<HTMLImageElement>()
  const isReading = ref(false)
  const isUnreadable = ref(false)
  const index = ref(0)
  const crop = ref<Crop>(centred)
  const size = ref({ width: 0, height: 0 })
  // The object URL of the current file, which also tells `show` whether it is still the latest
  // call.
  let address = ''

  const observer = new ResizeObserver(() => {
    if (!frame.value) return
    size.value = { width: frame.value.clientWidth, height: frame.value.clientHeight }
    // An offset that fitted the old frame may bare an edge in the new one.
    if (picture.value) crop.value = keepCovered(picture.value, size.value, crop.value)
  })
  watch(frame, (element) => {
    observer.disconnect()
    if (element) observer.observe(element)
  })
  onBeforeUnmount(() => observer.disconnect())

  async function show(file: File | undefined, position: number) {
    clear()
    index.value = position
    if (!file) return
    isReading.value = true
    const image = new Image()
    const shown = URL.createObjectURL(file)
    address = shown
    image.src = shown
    // A failure is swallowed here and shows below as a `naturalWidth` of 0.
    await image.decode().catch(() => undefined)
    // Another `show` or a `clear` came while this file was decoding; its result must not replace
    // theirs.
    if (address !== shown) return
    isReading.value = false
    if (image.naturalWidth) picture.value = image
    else isUnreadable.value = true
  }

  function clear() {
    // Frees the file's memory, which the browser otherwise holds as long as the page lives.
    if (address) URL.revokeObjectURL(address)
    address = ''
    isReading.value = false
    isUnreadable.value = false
    picture.value = undefined
    // `centred` is shared, so a crop has to be replaced, as `move` and `zoom` do, and not changed
    // in place.
    crop.value = centred
  }

  function move(x: number, y: number) {
    if (!picture.value) return
    // `x` and `y` are steps in screen pixels, added to the offset so far.
    const moved = { ...crop.value, x: crop.value.x + x, y: crop.value.y + y }
    crop.value = keepCovered(picture.value, size.value, moved)
  }

  function zoom(wanted: number) {
    if (picture.value) crop.value = zoomTo(picture.value, size.value, crop.value, wanted)
  }

  const style = computed(() =>
    picture.value ? croppedStyle(picture.value, size.value, crop.value) : {},
  )

  /** What the frame shows, as a JPEG data URL; null without a picture. */
  function cut(width: number, height: number, quality: number): string | null {
    const canvas = document.createElement('canvas')
    canvas.width = width
    canvas.height = height
    const surface = canvas.getContext('2d')
    if (!picture.value || !surface) return null
    const part = shownPart(picture.value, size.value, crop.value)
    // Stretches the part to the whole canvas, so `width` and `height` need the frame's
    // proportions: a 300×200 frame fits 600×400.
    surface.drawImage(
      picture.value,
      part.left,
      part.top,
      part.width,
      part.height,
      0,
      0,
      width,
      height,
    )
    return canvas.toDataURL('image/jpeg', quality)
  }

  return { picture, isReading, isUnreadable, index, crop, style, show, clear, move, zoom, cut }
}
