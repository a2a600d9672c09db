/*
 * Bundles that page, importing the Vuetify components it uses by themselves.
 */
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'
import vuetify from 'vite-plugin-vuetify'

export default defineConfig({ plugins: [vue(), vuetify()], build: { target: 'es2023' } })
