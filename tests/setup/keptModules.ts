import type { Plugin } from 'vite'

/**
 * Each test file asks for a thousand modules, nearly all of which the browser has from the file
 * before: during one run they don't change, so it needn't ask whether they did.
 */
export function keptModules(): Plugin {
  return {
    name: 'kept-modules',
    configureServer({ middlewares, config }) {
      if (config.server.watch) return
      middlewares.use('/src/', (_request, response, next) => {
        const setHeader = response.setHeader.bind(response)
        response.setHeader = (name, value) =>
          setHeader(name, name === 'Cache-Control' ? 'max-age=3600' : value)
        next()
      })
    },
  }
}
