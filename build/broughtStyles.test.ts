/*
 * Guards against style sheets that leak from one page to others. It gathers the sheets that source
 * files import, then reports each rule whose classes all occur in the scoped styles of shared
 * components. Paths are relative, so it must run from the project's root.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, test } from 'vitest'

const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).map((file) =>
  join('src', file),
)
const read = (file: string) => readFileSync(file, 'utf8')
const classesIn = (text: string) => text.match(/(?<=\.)[a-z][\w-]*/gi) ?? []

/** Sheets that stay for all pages once a component has brought them along. */
function broughtSheets() {
  const code = files.filter((file) => /(?<!\.test)\.(vue|ts)$/.test(file) && file !== 'src/main.ts')
  const sheets = code.flatMap((file) =>
    [...read(file).matchAll(/^(?:import '|<style src=")(.+\.css)(?:'|">)/gm)].map(
      ([, path = '']) =>
        path.startsWith('@/') ? path.replace('@', 'src') : join(dirname(file), path),
    ),
  )
  return [...new Set(sheets)]
}

test('what a page brings along changes nothing on the others', () => {
  const widgets = files.filter((file) => /^src\/components\/.*\.vue$/.test(file))
  const ofWidgets = new Set(
    widgets.flatMap((file) => classesIn(read(file).split('<style scoped>')[1] ?? '')),
  )
  const sheets = broughtSheets()
  const strays = sheets.flatMap((sheet) => {
    // Keyframe steps such as `from {` would otherwise pass for selectors.
    const rules = read(sheet).replace(/\/\*.*?\*\/|@keyframes.*?\n\}/gs, '')
    // One class unknown to the components clears a selector; one without any class is reported.
    return [...rules.matchAll(/^\s*([^\s@{};][^@{};]*?)\s*\{/gm)]
      .map(([, selector = '']) => selector)
      .filter((selector) => !selector.startsWith('&'))
      .filter((selector) => !classesIn(selector).some((name) => !ofWidgets.has(name)))
      .map((selector) => `${sheet}: ${selector}`)
  })
  // Without sheets the next check would pass while testing nothing.
  expect(sheets.length).toBeGreaterThan(5)
  expect(strays).toEqual([])
})
