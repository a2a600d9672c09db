import { fileURLToPath } from 'node:url'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { runnerImport, type Connect, type Plugin } from 'vite'

type Middleware = typeof import('./middleware.ts')

/** Lets the development and preview servers answer for the platform too: one address serves both. */
export function localPlatform(): Plugin {
  const answer = async (
    request: IncomingMessage,
    response: ServerResponse,
    next: Connect.NextFunction,
  ) => {
    platform ??= runnerImport<Middleware>(fileURLToPath(new URL('middleware.ts', import.meta.url)))
    const { module } = await platform
    await module.platformMiddleware(request, response, next)
  }
  let platform: ReturnType<typeof runnerImport<Middleware>> | undefined
  return {
    name: 'local-platform',
    configureServer: (server) => void server.middlewares.use(answer),
    configurePreviewServer: (server) => void server.middlewares.use(answer),
  }
}
