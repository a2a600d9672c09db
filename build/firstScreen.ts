import path from 'node:path'
import type { Plugin, Rolldown } from 'vite'

/** What people see first: each built file holds all that these need beyond the files before it. */
const screens = {
  boards: ['src/shell/ShellFrame.vue'],
  station: ['src/desk/DeskOperations.vue', 'src/station/StationScreen.vue'],
  waiterBoard: ['src/pages/waiter.vue'],
  signIn: ['src/account/AuthCard.vue'],
}

/** What signing in and the work after it both need: neither waits for the other's files. */
const ground = 'ground'

/** The built files that a start needs, whatever it shows. */
const wanted = {
  signedIn: /^assets\/(ground|boards|boardSupplement|utilities)-.*\.(js|css)$/,
  signedOut: /^assets\/(ground|signIn)-.*\.(js|css)$/,
  /** Besides, by whoever opens the waiter's board itself. */
  waiter: /^assets\/(waiterBoard|rolldown-runtime)-.*\.(js|css)$/,
  /** Besides, at a station and on the desk, which every role with a board begins at. */
  station: /^assets\/station-.*\.(js|css)$/,
}

/**
 * Puts all that a first screen needs into one file: fetched in fifty small ones, it would keep a
 * slow tablet busy with asking. What only other screens use stays out by itself. The page asks for
 * these files at once, and not after its own code has run.
 */
export function firstScreen(): Plugin {
  const places = new Map<string, string>()

  type Build = Pick<Rolldown.PluginContext, 'getModuleInfo'>

  /** All that a file leads to, itself included. */
  function reach(file: string, build: Build, reached = new Set<string>()): Set<string> {
    if (reached.has(file)) return reached
    reached.add(file)
    for (const used of build.getModuleInfo(file)?.importedIds ?? []) reach(used, build, reached)
    return reached
  }

  function findPlaces(build: Build) {
    const start = reach(path.resolve('src/main.ts'), build)
    for (const [place, files] of Object.entries(screens)) {
      for (const file of new Set(files.flatMap((one) => [...reach(path.resolve(one), build)]))) {
        if (start.has(file)) continue
        const other = places.get(file)
        if (!other) places.set(file, place)
        else if (place === 'signIn') places.set(file, ground)
        // What two boards need comes with what all of them do.
        else if (other === 'station') places.set(file, 'boards')
      }
    }
  }

  const groups: Rolldown.CodeSplittingGroup[] = [
    { name: 'start', tags: ['$initial'], priority: 2 },
    {
      debugName: 'ground of the first screens',
      priority: 1,
      name(id, build) {
        if (!places.size) findPlaces(build)
        return places.get(id) === ground ? ground : null
      },
    },
    { debugName: 'first screens', name: (id) => places.get(id) ?? null },
  ]

  return {
    name: 'first-screen',
    apply: 'build',
    config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }),
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const built = Object.keys(bundle)
        const list = (files: RegExp) => built.filter((file) => files.test(file)).join(' ')
        const lists = [
          `data-in="${list(wanted.signedIn)}"`,
          `data-out="${list(wanted.signedOut)}"`,
          `data-waiter="${list(wanted.waiter)}"`,
          `data-station="${list(wanted.station)}"`,
        ].join(' ')
        // Behind the stylesheet it would wait for that.
        return html.replace('<script', () => `<script ${lists}>${askAhead}</script>\n    <script`)
      },
    },
  }
}

/**
 * A browser that bars its storage gets them a little later. The same in every build: the page's headers
 * allow this very text.
 */
export const askAhead = `try {
  const { dataset } = document.currentScript
  const isSignedIn = localStorage.getItem('logged') === 'true'
  const { waiter, station } = dataset
  const boards = { '/waiter': waiter, '/desk': station, '/kitchen': station, '/bar': station }
  const files = isSignedIn ? [dataset.in, boards[location.pathname]] : [dataset.out]
  for (const file of files.join(' ').trim().split(' ')) {
    const link = document.createElement('link')
    const isStyle = file.endsWith('.css')
    Object.assign(link, { rel: isStyle ? 'preload' : 'modulepreload', crossOrigin: '' })
    Object.assign(link, { as: isStyle ? 'style' : 'script', href: '/' + file })
    document.head.append(link)
  }
} catch {}`
