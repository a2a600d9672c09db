/*
 * Puts the platform's middleware into Vite's servers. The module is loaded when the first request
 * comes or the addresses are printed, whichever is earlier, and both ways share that one load.
 */
import { fileURLToPath } from 'node:url'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { runnerImport, type Connect, type Plugin, type PreviewServer } from 'vite'

type Platform = typeof import('./middleware.ts')

/** Lets the development and preview servers answer for the platform too: one address serves both. */
export function localPlatform(): Plugin {
  let platform: Promise<Platform> | undefined

  function start(): Promise<Platform> {
    const file = fileURLToPath(new URL('middleware.ts', import.meta.url))
    // The promise is kept rather than the module, so requests that come during loading don't start
    // another load.
    platform ??= runnerImport<Platform>(file).then(({ module }) => module)
    return platform
  }

  async function answer(
    request: IncomingMessage,
    response: ServerResponse,
    next: Connect.NextFunction,
  ) {
    try {
      const { platformMiddleware } = await start()
      await platformMiddleware(request, response, next)
    } catch (error) {
      // Catches a failed load as well as a failed request. The caller drops the promise, so nobody
      // else would hear of the error.
      next(error)
    }
  }

  function join(server: Pick<PreviewServer, 'middlewares' | 'printUrls'>) {
    server.middlewares.use((...call) => void answer(...call))
    const printAddress = server.printUrls
    server.printUrls = async () => {
      const { demoAccounts } = await start()
      printAddress()
      console.log(demoAccounts())
    }
  }

  return {
    name: 'local-platform',
    configureServer: join,
    configurePreviewServer: join,
  }
}
