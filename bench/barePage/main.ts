/*
 * Mounts one Vue page with Vuetify and its core styles.
 */
import 'vuetify/styles/core'
import { createApp } from 'vue'
import { createVuetify } from 'vuetify'
import BarePage from './BarePage.vue'

createApp(BarePage).use(createVuetify()).mount('#app')
