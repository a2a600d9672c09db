import { preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  interface ProvidedContext {
    /** Where the built application is served. */
    appUrl: string
  }
}

/** Serves what `npm run build` made, with the local platform. */
export async function serveApplication() {
  const server = await preview({ preview: { port: 0, strictPort: true }, logLevel: 'warn' })
  const [address] = server.resolvedUrls?.local ?? []
  if (!address) throw new Error('The application could not be served')
  return { appUrl: address.replace(/\/$/, ''), close: () => server.close() }
}

/** The server that the journeys share. */
export default async function serveJourneys(project: TestProject) {
  const { appUrl, close } = await serveApplication()
  project.provide('appUrl', appUrl)
  return close
}
