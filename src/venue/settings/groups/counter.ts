/*
 * Carries the counter settings from the record to the form and back, filling gaps on the way in
 * and bounding the numbers on the way out.
 */
import { clamp } from '@/core/clamp'
import type { VenueCounterSettings } from '../../records'
import { type Entry, amount, whole } from './entries'
import type { SettingsGroup } from '.'

export const counter: SettingsGroup<CounterFields, VenueCounterSettings> = {
  read: (venue) => ({
    pagersEnabled: !!venue.pagersEnabled,
    pagerCount: Number(venue.pagerCount) || 20,
    pagerInput: venue.pagerInput === 'number' ? 'number' : 'buttons',
    counterPreorderEnabled: !!venue.counterPreorderEnabled,
    selfServiceMinOrder: venue.selfServiceMinOrder ?? 0,
  }),
  // An empty or zero pager count is sent as 20 and 150 as 99; an empty minimum order becomes 0.
  body: (fields) => ({
    pagersEnabled: fields.pagersEnabled,
    pagerCount: whole(fields.pagerCount, 20, 1, 99),
    pagerInput: fields.pagerInput,
    counterPreorderEnabled: fields.counterPreorderEnabled,
    selfServiceMinOrder: clamp(amount(fields.selfServiceMinOrder), 0),
  }),
}

export interface CounterFields extends Omit<
  VenueCounterSettings,
  'pagerCount' | 'selfServiceMinOrder'
> {
  pagerCount: Entry
  selfServiceMinOrder: Entry
}
