/*
 * Loads the venue and its guest link, turns the link into a code, and keeps what the owner
 * chooses: the mode, the format, the picture and where the code lies on it. The screen passes its
 * own canvas to `draw`, while `save` makes the chosen file afresh from the same state. Opening a
 * picture and saving run as separate tasks, so each has its own running flag and error.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { apiCall } from '@/core/api/client'
import { useLiveAnswer } from '@/core/api/useLiveAnswer'
import { useTask } from '@/core/api/useTask'
import { runtimeConfig } from '@/core/config'
import { useAuthStore } from '@/core/session/auth'
import { saveTextFile } from '@/device/files/saveTextFile'
import type { VenueSettings } from '@/venue/records'
import { guestLinkBase, venueGuestLink } from '../codes/guestLinks'
import { qrModules, qrSvg } from '../codes/qrCode'
import { readOwnPicture, type PhotoPlacement } from '../ownPicture/ownPicture'
import {
  bareCodeWidth,
  drawBareCode,
  drawPhotoPoster,
  drawPlainPoster,
  quietZone,
} from './drawPoster'
import { posterFileSlug } from './posterText'
import { savePoster } from './savePoster'

export type PosterMode = 'plain' | 'photo' | 'code'
/** A drawing for any size, or a picture of about this many pixels. */
export type CodeFormat = 'svg' | 1024 | 2048 | 4096

const shownCodeWidth = 2048

/** The poster that leads guests to the venue's page. Nothing of it is stored. */
export function usePoster() {
  const auth = useAuthStore()
  const { answer, loading, failure, load } = useLiveAnswer(async () => {
    const [venue, base] = await Promise.all([apiCall<VenueSettings>('/venue'), guestLinkBase()])
    return {
      name: venue.name ?? auth.venueName ?? '',
      city: venue.city ?? '',
      link: venueGuestLink(base, venue.slug || (auth.activeVenueId ?? '')),
    }
  })
  // Without a quiet zone, since the drawing functions add theirs: a second one would make the
  // squares smaller. It stays empty until the link has loaded.
  const code = computed(
    () => answer.value && qrModules(answer.value.link, { correction: 'H', quietZone: 0 }),
  )

  const mode = ref<PosterMode>('plain')
  const format = ref<CodeFormat>('svg')
  const photo = shallowRef<HTMLCanvasElement>()
  // The centre and the size are shares of the drawn picture, the size of its shorter side. On 2000
  // by 1500 pixels the tile is 450 wide around the point 1560, 1170, unless the code needs more
  // room.
  const placement = ref<PhotoPlacement>({ cx: 0.78, cy: 0.78, size: 0.3 })
  const reading = useTask()
  const saving = useTask()

  /** The picture before stays where the new one can't be opened. */
  const choose = (file: File) => reading.run(async () => (photo.value = await readOwnPicture(file)))

  function draw(canvas: HTMLCanvasElement) {
    if (mode.value === 'photo') {
      if (photo.value) drawPhotoPoster(canvas, photo.value, placement.value, code.value)
    } else if (mode.value === 'code') {
      if (code.value) drawBareCode(canvas, code.value, shownCodeWidth)
    } else {
      const { name = '', city = '' } = answer.value ?? {}
      const { posterBrandLine: brandLine } = runtimeConfig()
      drawPlainPoster(canvas, { name, city, brandLine, code: code.value })
    }
  }

  async function saveFile() {
    // Nothing is saved, and no error raised, before the venue has loaded.
    if (!answer.value || !code.value) return
    const name = `qr-${posterFileSlug(answer.value.name)}`
    // A canvas apart from the one on screen, because `savePoster` sets the size of what it gets to
    // zero.
    const canvas = document.createElement('canvas')
    if (mode.value !== 'code') {
      draw(canvas)
      await savePoster(canvas, name)
    } else if (format.value === 'svg') {
      // No drawing function stands between this code and the file, so the quiet zone has to be
      // asked for here.
      const svg = qrSvg(answer.value.link, { correction: 'H', quietZone })
      await saveTextFile(svg, `${name}-code.svg`, `${name}-code`, 'image/svg+xml')
    } else {
      drawBareCode(canvas, code.value, format.value)
      // The name tells the real width, which may be below the format: 29 squares and 8 quiet ones
      // at 1024 get 27 pixels each, which makes 999.
      const width = bareCodeWidth(code.value.length, format.value)
      await savePoster(canvas, `${name}-code-${width}`)
    }
  }

  return reactive({
    answer,
    loading,
    failure,
    load,
    mode,
    format,
    photo,
    placement,
    reading: reading.running,
    readingError: reading.error,
    choose,
    draw,
    /** Without a code no poster is made, and without a picture none on it. */
    complete: computed(() => !!code.value && (mode.value !== 'photo' || !!photo.value)),
    saving: saving.running,
    savingError: saving.error,
    save: () => saving.run(saveFile),
  })
}
