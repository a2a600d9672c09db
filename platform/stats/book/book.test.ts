import { expect, test } from 'vitest'
import { demoSeed } from '../../seed/demoSeed.ts'
import { businessDay, dayLater } from '../../venue/clock.ts'
import { visitRevenue, visitsBetween } from './visits.ts'

function demo() {
  const { venues, users } = demoSeed()
  const [venue] = venues
  if (!venue) throw new Error('No venue')
  const today = businessDay(venue)
  return { venue, users, today, first: dayLater(today, -89) }
}

test('the same seed gives the same book, whoever opens it', () => {
  const [one, other] = [demo(), demo()]
  const read = ({ venue, first, today }: typeof one) =>
    visitsBetween(venue, first, dayLater(today, -3)).map((visit) => [visit.id, visitRevenue(visit)])
  expect(read(one)).toEqual(read(other))
})
