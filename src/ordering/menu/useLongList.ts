import { computed, nextTick, onScopeDispose, ref, watch, type Ref } from 'vue'

/** Fills the screen of a phone; a larger one asks for more at once. */
const batch = 8

/**
 * Gives the beginning of a long list, and more of it whenever the mark at its end comes near the
 * screen: a category of a hundred dishes opens as fast as one of ten.
 */
export function useLongList<Item>(
  items: () => readonly Item[],
  endMark: Readonly<Ref<HTMLElement | null>>,
) {
  const length = ref(batch)
  const shown = computed(() => items().slice(0, length.value))

  const observer = new IntersectionObserver(async (entries) => {
    const isNear = entries.at(-1)?.isIntersecting
    if (!isNear || length.value >= items().length) return
    length.value += batch
    await nextTick()
    // Still near after that? Only a mark that is watched anew tells.
    watchEnd(endMark.value)
  })

  function watchEnd(mark: HTMLElement | null) {
    observer.disconnect()
    if (mark) observer.observe(mark)
  }

  watch(endMark, watchEnd)
  onScopeDispose(() => observer.disconnect())
  return shown
}
