import { preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the built application is served. */
    appUrl: string
  }
}

/** Serves what `npm run build` made, with the local platform, for as long as the journeys last. */
export default async function serveApplication(project: TestProject) {
  const server = await preview({ preview: { port: 0, strictPort: true }, logLevel: 'warn' })
  const [address] = server.resolvedUrls?.local ?? []
  if (!address) throw new Error('The application could not be served')
  project.provide('appUrl', address.replace(/\/$/, ''))
  return () => server.close()
}
