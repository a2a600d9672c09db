/*
 * Draws one link as PNG and as SVG and checks that both read back unchanged.
 */
import { expect, test } from 'vitest'
import { readCode } from '../../../tests/screens/readCode'
import { qrPng, qrSvg } from './qrCode'

const link = 'https://menu.example/t/demo-nad-wisla/sala-1?k=wis%2Fla%2B2027'

// Ten pixels are fewer than the code has squares, so each gets one and the picture grows wider.
test.each([
  ['M', 1, 512],
  ['H', 0, 1024],
  ['H', 4, 10],
] as const)(
  'a camera reads the code: %s, quiet zone %i, %i px',
  async (correction, zone, width) => {
    const options = { correction, quietZone: zone }
    expect(await readCode(qrPng(link, width, options))).toBe(link)
    const svg = `data:image/svg+xml,${encodeURIComponent(qrSvg(link, options))}`
    expect(await readCode(svg)).toBe(link)
  },
)
