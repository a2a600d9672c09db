// `npm run bench`: measures the built application on this machine and prints the figures.
import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'

const { module } = await runnerImport(fileURLToPath(new URL('measure.ts', import.meta.url)))
await module.measure()
