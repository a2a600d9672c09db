import type { Labels } from '@/core/i18n/labels'
import type { Diner } from './records'

/** The guest who ordered by phone, in their own name if we know it. */
export function dinerText(labels: Labels, { name, dinerNo }: Diner): string {
  return name || `${labels.DINER_GUEST} ${dinerNo}`
}
