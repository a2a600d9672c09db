import { computed, reactive, ref, shallowRef } from 'vue'
import { useTask } from '@/core/api/useTask'
import { useAuthStore } from '@/core/session/auth'
import { qrModules } from '../codes/qrCode'
import { readOwnPicture, type PhotoPlacement } from '../ownPicture/ownPicture'
import { drawPhotoCardPage, printedPage } from './photoCardPage'

interface CardTable {
  id: string
  label: string
  roomName: string
}

/** What the cards of the tables have in common, and where each one's code leads. */
interface PhotoCards {
  tables: readonly CardTable[]
  /** By the table's id. A table without one has no card. */
  links: Readonly<Record<string, string>>
  showRooms: boolean
  texts: readonly string[]
}

/** Cards for the tables on a photo of the owner's. Nothing of it is stored. */
export function usePhotoCard(cards: () => PhotoCards) {
  const auth = useAuthStore()
  const on = ref(false)
  const photo = shallowRef<HTMLCanvasElement>()
  const placement = ref<PhotoPlacement>({ cx: 0.5, cy: 0.5, size: 0.7 })
  const crop = ref(0.5)
  const { running: reading, error, run } = useTask()

  function toggle() {
    on.value = !on.value
    photo.value = undefined
    error.value = ''
  }

  /** The photo before stays where the new one can't be opened. */
  async function choose(file: File) {
    await run(async () => {
      const chosen = await readOwnPicture(file)
      if (on.value) photo.value = chosen
    })
  }

  const codeOf = (link: string) => qrModules(link, { correction: 'H', quietZone: 0 })

  const pageOf = ({ label, roomName }: CardTable, code: boolean[][]) => {
    const { showRooms, texts } = cards()
    const card = { venueName: auth.venueName ?? '', label, roomName, showRooms, texts, code }
    return { photo: photo.value, crop: crop.value, placement: placement.value, card }
  }

  /** Its code stays the same while the card moves. */
  const first = computed(() => {
    const { tables, links } = cards()
    const table = tables.find(({ id }) => links[id])
    return table && { table, code: codeOf(links[table.id] ?? '') }
  })

  function drawPreview(canvas: HTMLCanvasElement) {
    if (first.value) drawPhotoCardPage(canvas, pageOf(first.value.table, first.value.code))
  }

  /** One table's page for the printer, as a data address; none for a table without a code. */
  function page(table: CardTable): string | undefined {
    const link = cards().links[table.id]
    return link ? printedPage(pageOf(table, codeOf(link))) : undefined
  }

  return reactive({
    on,
    /** What is printed now lies on a photo. */
    ready: computed(() => on.value && !!photo.value),
    placement,
    crop,
    reading,
    error,
    toggle,
    choose,
    drawPreview,
    page,
  })
}
