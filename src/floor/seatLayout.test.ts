/*
 * Checks the seat geometry as plain numbers, without drawing anything. `seatLayout` turns a table
 * into seat boxes, and the tests compare their centres, turns and kinds in the order in which the
 * sides are laid out: top, bottom, left, right. `largestRemainderSplit` and `numberSeats` are
 * tested by themselves, the latter on seats that `seatLayout` has just made.
 */
import { expect, test } from 'vitest'
import { largestRemainderSplit, numberSeats, seatLayout, type SeatSpot } from './seatLayout'

/**
 * Taken from the function's parameter, because the module doesn't export the type itself.
 */
type Table = Parameters<typeof seatLayout>[0]

function table(given: Partial<Table>): Table {
  return {
    shape: 'rectangular',
    width: 160,
    height: 80,
    maxCapacity: 4,
    seatingTypes: ['chairs'],
    ...given,
  }
}

const round = table({ shape: 'round', width: 80, height: 80 })

/**
 * A seat's box depends on its width, its centre only on the table, so centres are compared,
 * rounded to one decimal.
 */
function centres(seats: SeatSpot[]) {
  return seats.map(({ left, top, w, h }) => [
    Number((left + w / 2).toFixed(1)),
    Number((top + h / 2).toFixed(1)),
  ])
}

test('seats stand in a circle around a round table', () => {
  // The radius is 40 for half the table, 4 for the gap and 24 for half a chair, so 68: the top
  // seat is centred at 40 - 68 = -28.
  const seats = seatLayout(round)
  expect(centres(seats)).toEqual([
    [40, -28],
    [108, 40],
    [40, 108],
    [-28, 40],
  ])
  expect(seats.map(({ w, h, rot }) => [w, h, rot])).toEqual([
    [44, 48, 0],
    [44, 48, 90],
    [44, 48, 180],
    [44, 48, 270],
  ])
})

test('a long table takes its guests on both long sides', () => {
  // Three guests a side stand in the middle of thirds of 160, at 26.7, 80 and 133.3.
  const seats = seatLayout(table({ maxCapacity: 6 }))
  expect(centres(seats)).toEqual([
    [26.7, -28],
    [80, -28],
    [133.3, -28],
    [26.7, 108],
    [80, 108],
    [133.3, 108],
  ])
  // A third of the side would allow 160 / 3 * 0.94 = 50.1, so the chair's own 44 is the limit.
  expect(seats.every(({ w }) => w === 44)).toBe(true)
})

// The limit between four sides and two is a ratio of 1.3: 100 / 78 is 1.28, 100 / 76 is 1.32. A
// bench needs two guests on its side, so three guests, split 2 and 1, give a bench and a chair.
test.each<[string, Partial<Table>, string[]]>([
  ['nearly square', { width: 100, height: 78 }, ['0 chair', '180 chair', '270 chair', '90 chair']],
  ['just too long', { width: 100, height: 76 }, ['0 chair', '0 chair', '180 chair', '180 chair']],
  ['upright', { width: 70, height: 180, maxCapacity: 3 }, ['270 chair', '270 chair', '90 chair']],
  ['benches', { maxCapacity: 5, seatingTypes: ['benches'] }, ['0 bench', '180 bench']],
  ['a bench and a chair', { maxCapacity: 3, seatingTypes: ['benches'] }, ['0 bench', '180 chair']],
  [
    'armchairs before chairs',
    { maxCapacity: 2, seatingTypes: ['chairs', 'armchairs'] },
    ['0 armchair', '180 armchair'],
  ],
  ['no places', { maxCapacity: 0 }, []],
])('%s', (_, given, seats) => {
  expect(seatLayout(table(given)).map(({ rot, kind }) => `${rot} ${kind}`)).toEqual(seats)
})

test('a bench stands for its whole side', () => {
  // The width is 160 * 0.84. The centre lies 4 + 22 above the edge, and half the depth of 44 more
  // gives -48.
  const [bench] = seatLayout(table({ maxCapacity: 5, seatingTypes: ['benches'] }))
  expect(bench).toMatchObject({ w: 134.4, h: 44, top: -48 })
})

test('a hall of ninety-nine places still draws forty seats', () => {
  expect(seatLayout({ ...round, maxCapacity: 99 })).toHaveLength(40)
})

// Equal weights give equal fractions, and the stable sort then leaves the spare seats to the first
// sides: 6 guests are 1.5 a side, so one each and two left over.
test.each([
  [1, [1, 0, 0, 0]],
  [3, [1, 1, 1, 0]],
  [5, [2, 1, 1, 1]],
  [6, [2, 2, 1, 1]],
])('%i guests around a square', (count, sides) => {
  expect(largestRemainderSplit(count, [80, 80, 80, 80])).toEqual(sides)
})

// Numbers are listed in layout order, not in counting order. At 45 degrees the top and left seats
// of the round table come equally high; the left one wins and gets 1, though it was laid out last.
test.each<[string, Table, number, number[]]>([
  ['clockwise from the top', round, 0, [1, 2, 3, 4]],
  ['from the left one of two equally high', round, 45, [2, 3, 4, 1]],
  ['along the top, back along the bottom', table({ maxCapacity: 6 }), 0, [1, 2, 3, 6, 5, 4]],
])('seats are numbered %s', (_, { width, height, ...rest }, rotation, numbers) => {
  const seats = seatLayout({ width, height, ...rest })
  expect(numberSeats(seats, width, height, rotation).map(({ n }) => n)).toEqual(numbers)
})
