import type { InjectionKey, Ref } from 'vue'

/** The frame's rows above and below the pages, as far as a page may use them. */
interface FrameBar {
  isShown: Readonly<Ref<boolean>>
  /** Where a page's way back goes on a phone; null until the bar is there. */
  backPlace: Ref<HTMLElement | null>
  /** The row at the screen's lower edge; null until it is there. */
  footPlace: Ref<HTMLElement | null>
}

export const frameBarKey: InjectionKey<FrameBar> = Symbol('frameBar')
