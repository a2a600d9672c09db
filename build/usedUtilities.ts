import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Plugin } from 'vite'

const kitFile = 'vuetify/styles/utilities.css'
/**
 * Margins, paddings and gaps, and what holds only from some width on: three thousand classes, of
 * which the application uses fifty.
 */
const spacing = /(?:[mp][atrblsexy]|g[arc])-[\w-]+/
const fromWidth =
  /(?:align|d|flex|float|h|justify|order|text|w)(?:-[a-z]+)*-(?:sm|md|lg|xl|xxl)\b[\w-]*/
const rarelyUsed = new RegExp(`^\\.(${spacing.source}|${fromWidth.source})$`)

/** Leaves out those of them that stand nowhere in the application. */
export function usedUtilities(): Plugin {
  return {
    name: 'used-utilities',
    apply: 'build',
    enforce: 'pre',
    transform(code, id) {
      if (!id.endsWith('src/styles/utilities.css')) return undefined
      const kit = readFileSync(createRequire(import.meta.url).resolve(kitFile), 'utf8')
      const words = wordsIn('src')
      const used = kit.replace(/([^{}]+)\{[^{}]*\}/g, (rule, selector: string) => {
        const name = rarelyUsed.exec(selector.trim())?.[1]
        return name && !words.has(name) ? '' : rule
      })
      return code.replace(`@import '${kitFile}';`, () => used)
    },
  }
}

function wordsIn(folder: string): Set<string> {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  const code = files.filter((file) => /\.(vue|ts)$/.test(file))
  const wordsOf = (file: string) => readFileSync(`${folder}/${file}`, 'utf8').match(/[\w-]+/g) ?? []
  return new Set(code.flatMap(wordsOf))
}
