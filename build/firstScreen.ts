import path from 'node:path'
import type { Plugin, Rolldown } from 'vite'

/** What the crew sees first: each built file holds all that these need beyond the files before it. */
const screens = {
  boards: [
    'src/shell/ShellFrame.vue',
    'src/desk/DeskOperations.vue',
    'src/station/StationScreen.vue',
  ],
  waiterBoard: ['src/waiter/WaiterBoard.vue'],
}

/** The built files that a signed-in start needs, whatever it shows. */
const wanted = /^assets\/(boards|boardSupplement|utilities)-.*\.(js|css)$/

/**
 * Puts all that a first screen needs into one file: fetched in fifty small ones, it would keep a
 * slow tablet busy with asking. What only other screens use stays out by itself. Where somebody is
 * signed in, the page asks for it at once, and not after its own code has run.
 */
export function firstScreen(): Plugin {
  const places = new Map<string, string>()

  function collect(
    file: string,
    place: string,
    build: Pick<Rolldown.PluginContext, 'getModuleInfo'>,
  ) {
    if (places.has(file)) return
    places.set(file, place)
    for (const used of build.getModuleInfo(file)?.importedIds ?? []) collect(used, place, build)
  }

  const groups: Rolldown.CodeSplittingGroup[] = [
    { name: 'start', tags: ['$initial'], priority: 1 },
    {
      debugName: 'first screens',
      name(id, build) {
        for (const [place, files] of Object.entries(screens)) {
          for (const file of files) collect(path.resolve(file), place, build)
        }
        return places.get(id) ?? null
      },
    },
  ]

  return {
    name: 'first-screen',
    apply: 'build',
    config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }),
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const ahead = askAhead(Object.keys(bundle).filter((file) => wanted.test(file)))
        // Behind the stylesheet it would wait for that.
        return html.replace('<script', () => `<script>${ahead}</script>\n    <script`)
      },
    },
  }
}

/** A browser that bars its storage gets them a little later. */
function askAhead(files: string[]): string {
  return `try {
  if (localStorage.getItem('logged') === 'true')
    for (const file of ${JSON.stringify(files)}) {
      const link = document.createElement('link')
      const isStyle = file.endsWith('.css')
      Object.assign(link, { rel: isStyle ? 'preload' : 'modulepreload', crossOrigin: '' })
      Object.assign(link, { as: isStyle ? 'style' : 'script', href: '/' + file })
      document.head.append(link)
    }
} catch {}`
}
