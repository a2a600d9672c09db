import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vite'
import vuetify from 'vite-plugin-vuetify'
import routes from 'vue-router/vite'
import { firstScreen } from './build/firstScreen.ts'
import { pageHeaders } from './build/pageHeaders.ts'
import { usedUtilities } from './build/usedUtilities.ts'
import packageJson from './package.json' with { type: 'json' }
import { localPlatform } from './platform/vitePlugin.ts'

export default defineConfig({
  resolve: {
    alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) },
  },
  plugins: [
    routes({
      routesFolder: 'src/pages',
      dts: 'src/routes.d.ts',
      caseSensitive: true,
      // Every visit begins at the start page: fetched on its own, it would come a round trip later.
      importMode: (file) => (file.endsWith('src/pages/index.vue') ? 'sync' : 'async'),
    }),
    vue(),
    vuetify(),
    components({
      dirs: ['src'],
      globsExclude: ['src/pages/**', 'src/App.vue'],
      dts: 'src/components.d.ts',
    }),
    firstScreen(),
    usedUtilities(),
    pageHeaders(),
    localPlatform(),
  ],
  // Each text twice, as an export of its own too, would double the dictionary.
  json: { namedExports: false, stringify: true },
  // Found out only while a page runs, a package reloads it: awkward by hand, fatal under a test.
  optimizeDeps: {
    include: [
      ...Object.keys(packageJson.dependencies),
      'vuetify/components/*',
      'vuetify/directives',
      'vuetify/directives/ripple',
      'vuetify/lib/locale/*.js',
    ],
  },
  build: {
    target: 'es2023',
    // The map of every chunk is worth more to the crew who must read a failure than it costs.
    sourcemap: true,
    // Icons are constants of one huge module. Written in where they are used, the sign-in page
    // doesn't fetch those of every other screen.
    rolldownOptions: {
      optimization: { inlineConst: true },
      // A busy machine is nothing to warn of.
      checks: { bundlerTimings: false },
    },
  },
})
