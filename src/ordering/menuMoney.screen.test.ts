/*
 * Renders a small price tag for several menus and readers, and reads the menu's price and its
 * approximate worth from the screen. The rates arrive after the first rendering, so the text is
 * awaited rather than read once.
 */
import { beforeAll, expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { useAuthStore } from '@/core/session/auth'
import { renderScreen, signInAs } from '../../tests/screens/renderScreen'
import { requestsTo } from '../../tests/screens/world'
import { useMenuMoney, type MenuMoneySource } from './menuMoney'

const priceTag = (source: MenuMoneySource) =>
  defineComponent(() => {
    const { fmt, alt } = useMenuMoney(() => source)
    // `alt(0)` is null even with a known rate, because a worth must be above zero; the dash then
    // shows.
    return () => h('output', `${fmt(1234.5)} ≈ ${alt(1234.5) ?? alt(0) ?? '–'}`)
  })

beforeAll(() => signInAs('waiter'))

test.each<[source: MenuMoneySource, home: string, text: string]>([
  [{}, 'PL', '1 234,50 zł ≈ –'],
  [{ currencySymbol: 'PLN' }, 'DE', '1 234,50 PLN ≈ 289,79 €'],
  [{ currency: 'EUR' }, 'PL', '1.234,50 € ≈ 5 258,97 zł'],
  // Where the venue is decides how its prices are written, whatever money they are in.
  [{ currency: 'EUR', country: 'PL', currencySymbol: '€' }, 'IE', '1 234,50 € ≈ –'],
])('prices in %j are read in %s as "%s"', async (source, home, text) => {
  useAuthStore().country = home
  const screen = await renderScreen(priceTag(source))
  await expect.element(screen.getByRole('status')).toHaveTextContent(text)
})

test('the rates of a day are fetched once on a device', async () => {
  // Counts what the rows above asked for, so they must run first; the German reader of a PLN menu
  // needs rates into EUR.
  expect(await requestsTo('GET /exchange-rates?to=EUR')).toHaveLength(1)
})
