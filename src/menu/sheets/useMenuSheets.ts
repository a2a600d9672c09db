/*
 * Fetches the menu's data, lays it out as a sheet and hands it to a printer together with a window
 * opened beforehand. Both kinds of print go through one build step, which shares a busy flag
 * between them and writes failures to the caller's error ref.
 */
import { ref, type Ref } from 'vue'
import { apiCall } from '@/core/api/client'
import { errorText } from '@/core/api/errorText'
import { dateFormat } from '@/core/i18n/formatters'
import { useLabels } from '@/core/i18n/labels'
import { printGroupedTables } from '@/device/print/papers/printGroupedTables'
import { printRecipeBook } from '@/device/print/papers/printRecipeBook'
import { openPrintWindow } from '@/device/print/printWindow'
import type { MenuPrintOptions, MenuPrintParameters } from './records'
import { itemSheet } from './itemSheet'
import { none } from './menuSheetColumns'
import { optionsSheet } from './optionsSheet'

/** The menu on paper, to be gone through with a pencil. */
export function useMenuSheets(error: Ref<string>) {
  const labels = useLabels()
  const building = ref(false)

  async function build<Sheet>(path: string, show: (sheet: Sheet, target: Window | null) => void) {
    // One flag serves both prints, so a second tap on either is ignored while a sheet is on its
    // way, and no second window opens.
    if (building.value) return
    // The browser lets a window open only within the tap.
    const target = openPrintWindow()
    building.value = true
    error.value = ''
    try {
      // Laying out the sheet happens inside the try as well, so an error thrown there also closes
      // the window and is told.
      show(await apiCall<Sheet>(path), target)
    } catch (failure) {
      target?.close()
      error.value = errorText(labels, failure)
    } finally {
      // Reset after a failure too, or no further print could start.
      building.value = false
    }
  }

  // Worked out at each print, so a page left open past midnight still gets the right date.
  const today = () => dateFormat('pl-PL', {}).format(new Date())

  const printItems = () =>
    build<MenuPrintParameters>('/menu/print/parameters', (parameters, target) => {
      const sheet = itemSheet(labels, parameters, today())
      printGroupedTables(
        sheet.title,
        sheet.subtitle,
        sheet.headers,
        sheet.groups,
        sheet.numeric,
        labels.PRINT_PDF,
        target,
        sheet.widths,
      )
    })

  const printOptions = () =>
    build<MenuPrintOptions>('/menu/print/options', (options, target) =>
      printRecipeBook(
        `${labels.MENU_OPTIONS_TITLE} — ${options.venueName}`,
        today(),
        optionsSheet(labels, options),
        none,
        labels.PRINT_PDF,
        target,
      ),
    )

  return { building, printItems, printOptions }
}
