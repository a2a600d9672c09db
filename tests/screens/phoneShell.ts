import { Capacitor } from '@capacitor/core'

type PlugIn = Record<string, (options: never, listener: never) => Promise<unknown>>

/**
 * Puts the page into a phone shell that has these plug-ins, until the returned function is called.
 * Load the code under test after this: it looks for its plug-ins only once.
 */
export function enterPhoneShell(plugIns: Record<string, PlugIn>): () => void {
  const headers = Object.entries(plugIns).map(([name, plugIn]) => ({
    name,
    methods: Object.keys(plugIn).map((method) => ({
      name: method,
      rtype: method === 'addListener' ? 'callback' : 'promise',
    })),
  }))
  const call = (plugIn: string, method: string, ...given: [never, never]) =>
    plugIns[plugIn]?.[method]?.(...given)
  Object.assign(Capacitor, { PluginHeaders: headers, nativePromise: call, nativeCallback: call })
  Object.assign(window, { androidBridge: {} })
  return () => Reflect.deleteProperty(window, 'androidBridge')
}
