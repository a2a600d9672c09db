import { useRouter } from 'vue-router'
import { useAuthStore } from '@/core/session/auth'
import type { TileItem } from './tile'

/** The tiles that somebody uses most, counted on their account. */
export function useRecentTiles() {
  const auth = useAuthStore()
  const router = useRouter()

  /** Counted once the page has changed, or the tiles would move under the finger. */
  function hit(to: string) {
    const stop = router.afterEach(() => {
      stop()
      if (auth.isLoggedIn) void auth.hitTile(to)
    })
  }

  function top<Tile extends TileItem>(tiles: readonly Tile[], count = 6): Tile[] {
    const uses = auth.uiPrefs.recent ?? {}
    const usesOf = ({ to }: Tile) => uses[to] ?? [0, 0]
    return tiles
      .filter(({ to }) => uses[to])
      .toSorted((a, b) => {
        const [hits, last] = usesOf(a)
        const [otherHits, otherLast] = usesOf(b)
        return otherHits - hits || otherLast - last
      })
      .slice(0, count)
  }

  return { hit, top }
}
