import { readonly, ref } from 'vue'
import { isDemoMode } from '../session/demo/demoSession'
import { personalChoice } from '../session/personalChoice'

/** How surfaces and controls are drawn, whatever the theme. The order is that of the settings. */
const STYLES = ['simple', 'neomorph', 'clay', 'glass', 'aether'] as const

export type UiStyle = (typeof STYLES)[number]

const style = ref<UiStyle>('neomorph')

/** The interface style, remembered on the device for each person. */
export function useUiStyle() {
  const stored = personalChoice('uiStyle')

  function setStyle(name: UiStyle) {
    stored.save(name)
    show(name)
  }

  function applyStoredStyle() {
    const name = stored.read()
    show(STYLES.find((known) => known === name) ?? (isDemoMode() ? 'clay' : 'neomorph'))
  }

  return { style: readonly(style), setStyle, applyStoredStyle, STYLES }
}

function show(name: UiStyle) {
  style.value = name
  document.documentElement.dataset['style'] = name
}
