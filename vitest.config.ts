import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { chromiumOptions } from './tests/setup/chromium.ts'
import { keptModules } from './tests/setup/keptModules.ts'
import viteConfig from './vite.config.ts'

// A venue's devices stand in the venue.
process.env['TZ'] = 'Europe/Warsaw'

export default mergeConfig(
  viteConfig,
  defineConfig({
    test: {
      // A busy machine takes its time to open a browser, too.
      browser: { connectTimeout: 300_000 },
      projects: [
        {
          extends: true,
          test: {
            name: 'rules',
            environment: 'node',
            include: ['{src,platform,build}/**/*.test.ts'],
            exclude: ['**/*.screen.test.ts'],
            // A busy machine takes its time; a test that passes waits no longer than it must.
            testTimeout: 30_000,
          },
        },
        {
          extends: true,
          plugins: [keptModules()],
          optimizeDeps: { include: ['vitest-browser-vue'] },
          test: {
            name: 'screens',
            include: ['src/**/*.screen.test.ts'],
            setupFiles: ['tests/screens/setup.ts'],
            testTimeout: 120_000,
            expect: { poll: { timeout: 30_000 } },
            browser: {
              enabled: true,
              headless: true,
              // Sooner than the test gives up, so that a failure names what was waited for.
              provider: playwright({ launchOptions: chromiumOptions, actionTimeout: 30_000 }),
              instances: [{ browser: 'chromium' }],
              viewport: { width: 412, height: 892 },
              screenshotFailures: false,
            },
          },
        },
        {
          extends: true,
          test: {
            name: 'journeys',
            environment: 'node',
            include: ['tests/journeys/**/*.test.ts'],
            globalSetup: ['tests/journeys/server.ts'],
            testTimeout: 300_000,
            expect: { poll: { timeout: 30_000 } },
          },
        },
      ],
    },
  }),
)
