/*
 * Checks the small rules around stock units and cards: conversion, labels, the link to a new card,
 * and the dates and quantities that raise an alarm.
 */
import { beforeAll, expect, test } from 'vitest'
import { createPinia, setActivePinia } from 'pinia'
import { loadPolishLabels, useLabels } from '../core/i18n/labels'
import { isCardAlarm, isExpired, isExpiringSoon, stockCategoryLabel } from './cardState'
import { newProductLink } from './newProductLink'
import { packageUnitLabel } from './unitLabels'
import { autoUnitFactor } from './units'

beforeAll(async () => {
  setActivePinia(createPinia())
  await loadPolishLabels()
})

// Null has three causes here: a gram holds less than one kilogram, mass doesn't convert to volume,
// and pieces have no size.
test.each([
  ['kg', 'g', 1000],
  ['l', 'ml', 1000],
  ['ml', 'ml', 1],
  ['g', 'kg', null],
  ['kg', 'ml', null],
  ['szt', 'pcs', null],
])('one %s holds so many %s: %s', (stockUnit, baseUnit, factor) => {
  expect(autoUnitFactor(stockUnit, baseUnit)).toBe(factor)
})

// Case and accents don't matter when a text is looked up; a unit without one is shown as it came.
test.each([
  ['PĘCZEK', 'pęczek'],
  ['Opak', 'opak.'],
  ['worek', 'worek'],
  [null, ''],
])('the unit %s is shown as "%s"', (unit, text) => {
  expect(packageUnitLabel(useLabels(), unit)).toBe(text)
})

test('a category without a text of its own is one of the others', () => {
  const [dairy, unknown, none] = ['nabial', 'no-such', null].map((slug) =>
    stockCategoryLabel(useLabels(), slug),
  )
  expect([unknown, none]).toEqual(['Inne', 'Inne'])
  expect(dairy).not.toBe('')
})

test('a new card is opened with what is known of it', () => {
  expect(newProductLink()).toBe('/products?new=1')
  expect(newProductLink({ unit: 'kg', name: 'Mąka typ 650' })).toBe(
    '/products?new=1&name=M%C4%85ka+typ+650&unit=kg',
  )
})

const day = 24 * 60 * 60_000
/**
 * A date without a time is parsed as midnight UTC.
 */
const midnight = Date.parse('2025-07-11')

// Exactly seven days before still counts as soon, one millisecond earlier doesn't. Once expired, a
// card is no longer expiring soon.
test.each([
  ['the day before', midnight - day, false, true],
  ['a week before', midnight - 7 * day, false, true],
  ['a millisecond earlier than that', midnight - 7 * day - 1, false, false],
  ['on its best-before day', midnight + 1, true, false],
])('%s', (_, now, expired, soon) => {
  // Stock of 5 over a minimum of 0 leaves the date as the sole reason for an alarm.
  const card = { expiryDate: '2025-07-11', quantity: 5, minQuantity: 0 }
  expect([isExpired(card, now), isExpiringSoon(card, now)]).toEqual([expired, soon])
  expect(isCardAlarm(card, now)).toBe(expired || soon)
  // Stock that has come down to its minimum raises the alarm whatever the date.
  expect(isCardAlarm({ ...card, minQuantity: 5 }, now)).toBe(true)
})
