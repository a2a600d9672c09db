import { expect, test } from 'vitest'
import { workingDay } from '../../src/core/time/parseVenueTime.ts'
import { businessDay } from './clock.ts'

const timeZone = 'Europe/Warsaw'

// On the 31st the clocks go back from 3:00 to 2:00, on the 28th forward from 2:00 to 3:00.
test.each([
  ['2027-10-31T02:59+02:00', '2027-10-30'],
  ['2027-10-31T03:59+01:00', '2027-10-30'],
  ['2027-10-31T04:00+01:00', '2027-10-31'],
  ['2027-03-28T03:59+02:00', '2027-03-27'],
  ['2027-03-28T04:00+02:00', '2027-03-28'],
])('at %s the evening of %s goes on, for the server as for the pages', (moment, day) => {
  expect(businessDay({ timeZone }, new Date(moment))).toBe(day)
  expect(workingDay(Date.parse(moment), timeZone)).toBe(day)
})
