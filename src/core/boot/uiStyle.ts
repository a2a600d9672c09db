import { readonly, ref } from 'vue'
import { isDemoMode } from '../session/demoSession'
import { personalChoice } from '../session/personalChoice'

/** How surfaces and controls are drawn, whatever the theme. The order is that of the settings. */
export const STYLES = ['simple', 'neomorph', 'clay', 'glass', 'aether'] as const

export type UiStyle = (typeof STYLES)[number]

const sheets: Record<UiStyle, () => Promise<unknown>> = {
  simple: () => import('../../styles/simple.css'),
  neomorph: () => import('../../styles/neomorph.css'),
  clay: () => import('../../styles/clay.css'),
  glass: () => import('../../styles/glass.css'),
  aether: () => import('../../styles/aether.css'),
}

const style = ref<UiStyle>('neomorph')

/** The interface style, remembered on the device for each person. */
export function useUiStyle() {
  const stored = personalChoice('uiStyle')

  function setStyle(name: UiStyle) {
    stored.save(name)
    return show(name)
  }

  function applyStoredStyle() {
    const name = stored.read()
    return show(STYLES.find((known) => known === name) ?? (isDemoMode() ? 'clay' : 'neomorph'))
  }

  return { style: readonly(style), setStyle, applyStoredStyle, STYLES }
}

/** Settles once the style is on the page; the style before it stays until its sheet has come. */
async function show(name: UiStyle) {
  style.value = name
  await sheets[name]().catch(() => undefined)
  if (style.value === name) document.documentElement.dataset['style'] = name
}
