import { watch } from 'vue'
import { useRoute, useRouter } from 'vue-router'
import { hasWayBack } from '@/core/boot/backNav'

/**
 * Other pages lead to one dish by `?edit=` and its id. Once its dialog is closed, people are back
 * where they came from.
 */
export function useEditLink(dialogs: readonly (() => boolean)[]) {
  const route = useRoute()
  const router = useRouter()
  let opened: (() => boolean) | undefined

  const withoutLink = () => {
    const { edit: _, ...query } = route.query
    return router.replace({ query })
  }

  /** Opens the dish; `open` tells whether it is there. */
  async function follow(open: (itemId: string) => Promise<boolean>) {
    const { edit } = route.query
    if (typeof edit !== 'string') return
    if (await open(edit)) opened = dialogs.find((isOpen) => isOpen())
    else void withoutLink()
  }

  for (const dialog of dialogs) {
    watch(dialog, (isOpen) => {
      if (isOpen || dialog !== opened) return
      opened = undefined
      if (hasWayBack(router)) router.back()
      else void withoutLink()
    })
  }

  return { follow }
}
