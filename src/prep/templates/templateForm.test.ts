/*
 * Checks how the template dialog's form turns into the fields that are saved, and that an entry
 * survives the way from record to form and back.
 */
import { expect, test } from 'vitest'
import type { PrepTemplate } from '../records'
import { newTemplateForm, templateFields, templateForm } from './templateForm'

const stations = [
  { id: 'hot', name: 'Gorąca', kind: 'kitchen' as const },
  { id: 'bar', name: 'Bar', kind: 'bar' as const },
]
const venue = { stations, hasStations: true }

// Each case is laid over a new form, and only the fields named are compared. Emptied minutes are
// saved as 0, not as the usual 60, and the timing that isn't chosen loses its value.
test.each([
  [{ minutes: 37.6 }, { minutesBeforeOpen: 38, targetTime: '' }],
  [{ minutes: -5 }, { minutesBeforeOpen: 0 }],
  [
    { minutes: null, targetTime: '10:00' },
    { minutesBeforeOpen: 0, targetTime: '' },
  ],
  [
    { timing: 'clock' as const, targetTime: '10:00' },
    { minutesBeforeOpen: null, targetTime: '10:00' },
  ],
  [{ weekdays: [6, 0, 2] }, { weekdays: '0,2,6' }],
  [{}, { weekdays: '', active: true, minutesBeforeOpen: 60 }],
])('a form with %j is saved with %j', (typed, saved) => {
  expect(templateFields({ ...newTemplateForm(stations), ...typed }, venue)).toMatchObject(saved)
})

test('an entry that is opened and saved again stays as it is', () => {
  const fields = {
    name: 'Lemoniada',
    quantity: 1387.5,
    unit: 'ml',
    minutesBeforeOpen: null,
    targetTime: '10:30',
    weekdays: '1,4',
    active: false,
    note: 'z miętą',
    station: 'bar' as const,
  }
  const entry: PrepTemplate = { id: '1', refType: 'manual', ...fields }
  // Only the station's id is new: "bar" is the one station of that kind.
  expect(templateFields(templateForm(entry, stations), venue)).toEqual({
    ...fields,
    stationId: 'bar',
  })
})
