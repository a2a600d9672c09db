import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import type { Plugin, PreviewServer } from 'vite'
import { askAhead } from './firstScreen.ts'

const settingsFile = 'public/config.js'
/** Printed documents have buttons of their own. */
const printScript = 'src/device/print/windowToolbar.js'

/**
 * What the page may run and reach, and who may frame it. The development and preview servers send it,
 * and the build writes it down for whatever server the application is put on.
 */
export function pageHeaders(): Plugin {
  function join({ middlewares }: Pick<PreviewServer, 'middlewares'>) {
    const policy = contentPolicy()
    middlewares.use((_request, response, next) => {
      response.setHeader('Content-Security-Policy', policy)
      next()
    })
  }

  return {
    name: 'page-headers',
    // The runner of the screens' tests frames its pages, and writes scripts into them.
    configureServer: (server) => (process.env['VITEST'] ? undefined : join(server)),
    configurePreviewServer: join,
    generateBundle() {
      const source = `Content-Security-Policy: ${contentPolicy()}\n`
      this.emitFile({ type: 'asset', fileName: 'headers.txt', source })
    },
  }
}

function contentPolicy(): string {
  const settings = readSettings()
  const servers = (...names: string[]) => [
    ...new Set(names.map((name) => originOf(settings[name]))),
  ]
  const rules: Record<string, string[]> = {
    'default-src': ["'self'"],
    'script-src': [
      "'self'",
      ...[askAhead, readFileSync(printScript, 'utf8'), firstGround()].map(hashOf),
    ],
    // The control kit writes its theme into the page.
    'style-src': ["'self'", "'unsafe-inline'"],
    'img-src': ["'self'", 'data:', 'blob:', ...servers('apiBase', 'helpBaseUrl', 'mapTiles')],
    'media-src': ["'self'", 'data:', 'blob:'],
    'connect-src': ["'self'", ...servers('apiBase', 'helpBaseUrl', 'geocoder', 'packageUrl')],
    'object-src': ["'none'"],
    'base-uri': ["'none'"],
    'frame-ancestors': [originOf(settings['demoParentOrigin']) || "'none'"],
  }
  return Object.entries(rules)
    .map(([name, sources]) => [name, ...sources].filter(Boolean).join(' '))
    .join('; ')
}

/** The script within the page itself. */
function firstGround(): string {
  return /<script>([^]*?)<\/script>/.exec(readFileSync('index.html', 'utf8'))?.[1] ?? ''
}

function readSettings(): Record<string, string | undefined> {
  const page: { runtimeConfig?: Record<string, string> } = {}
  // The file is the installation's own, as a browser runs it.
  new Function('window', readFileSync(settingsFile, 'utf8'))(page)
  return page.runtimeConfig ?? {}
}

/** Empty for an address on the page's own server. */
function originOf(address = ''): string {
  return /^https?:\/\/[^/]+/.exec(address)?.[0] ?? ''
}

function hashOf(script: string): string {
  return `'sha256-${createHash('sha256').update(script).digest('base64')}'`
}
