import { fileURLToPath } from 'node:url'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { runnerImport, type Connect, type Plugin } from 'vite'

type Middleware = typeof import('./middleware.ts')

/** Lets the development and preview servers answer for the platform too: one address serves both. */
export function localPlatform(): Plugin {
  let platform: ReturnType<typeof runnerImport<Middleware>> | undefined

  async function answer(
    request: IncomingMessage,
    response: ServerResponse,
    next: Connect.NextFunction,
  ) {
    platform ??= runnerImport<Middleware>(fileURLToPath(new URL('middleware.ts', import.meta.url)))
    try {
      const { module } = await platform
      await module.platformMiddleware(request, response, next)
    } catch (error) {
      next(error)
    }
  }
  const middleware: Connect.NextHandleFunction = (...call) => void answer(...call)

  return {
    name: 'local-platform',
    configureServer: (server) => void server.middlewares.use(middleware),
    configurePreviewServer: (server) => void server.middlewares.use(middleware),
  }
}
