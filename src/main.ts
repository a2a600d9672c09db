import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { uiKit } from './core/boot/uiKit'
import { useAuthStore } from './core/session/auth'
import { router } from './router'

const app = createApp(App).use(createPinia())
useAuthStore().initFromStorage()
app.use(uiKit).use(router).mount('#app')
