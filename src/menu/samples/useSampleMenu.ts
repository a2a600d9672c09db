import { useLabels } from '@/core/i18n/labels'
import { useMenuPreviewStore } from '../draft/useMenuPreviewStore'
import type { SampleKey } from './sampleCountries'
import { sampleMenus } from './sampleMenus'

/** Puts a country's sample into the editor, to look at and try. */
export function useSampleMenu() {
  const labels = useLabels()
  const preview = useMenuPreviewStore()
  return (key: SampleKey) => preview.generate(key, sampleMenus[key], labels.KITCHEN, labels.BAR)
}
