import { useRoute, useRouter } from 'vue-router'
import { useBackNav } from '@/core/boot/backNav'
import type { StockCards } from '../cards/useStockCards'
import { stockUnitFor } from '../units'
import type { CardForm } from './cardForm'
import type { CardSubject } from './useCardEditor'

/** Other screens lead to the editor of a card (`?edit=`), or to a new one (`newProductLink`). */
export function useCardAddress(stock: StockCards) {
  const route = useRoute()
  const router = useRouter()
  const { canGoBack, goBack } = useBackNav()
  const valueOf = (key: string) => {
    const value = [route.query[key]].flat()[0]
    return typeof value === 'string' ? value.trim() : value
  }

  function knownOfNew(): Partial<CardForm> {
    const { units } = stock.meta
    const name = valueOf('name') || ''
    const ingredient = stock.ingredients.find(({ id }) => id === valueOf('ingredientId'))
    const wanted = ingredient ? stockUnitFor(ingredient.unit) : valueOf('unit')
    const unit = units.find((one) => one === wanted)
    return {
      name: name || (ingredient?.name ?? ''),
      ...(unit && { unit }),
      ...(ingredient && { ingredientId: ingredient.id }),
    }
  }

  /** What the address asks for, once the lists are there; nothing when it asks for no card. */
  function asked(): CardSubject | null {
    if (valueOf('new') !== undefined) return { known: knownOfNew() }
    const id = valueOf('edit')
    if (id === undefined) return null
    const card = stock.cards.find((one) => one.id === id)
    if (card) return { card }
    void forget()
    return null
  }

  const forget = () => router.replace({ path: route.path })

  /** Back to the screen that asked for the card. */
  function leave() {
    const { location } = router.options.history
    // The device's own back button closed the editor. Until this page's address has come back, there
    // is no telling where it was reached from.
    if (router.resolve(location).path !== route.path) {
      return addEventListener('popstate', leave, { once: true })
    }
    if (canGoBack()) goBack()
    else void forget()
  }

  return { asked, leave }
}
