import { onScopeDispose } from 'vue'

declare global {
  interface WindowEventMap {
    /** Comes up from the document. */
    visibilitychange: Event
    /** The session may have been ended elsewhere. */
    'morenta:session-refused': Event
    /** The live stream has ended: the network, the server or the session is gone. */
    'morenta:stream-lost': Event
    'morenta:device-blocked': Event
    'morenta:hours-blocked': Event
    /** Whoever is signed in has begun to deliver, or is done for today. */
    'morenta:courier-duty': CustomEvent<{ ready: boolean }>
  }
}

/** Hears every such event in the window while the component is there. */
export function onWindowEvent<Type extends keyof WindowEventMap>(
  type: Type,
  handler: (event: WindowEventMap[Type]) => unknown,
  options?: AddEventListenerOptions,
) {
  addEventListener(type, handler, options)
  onScopeDispose(() => removeEventListener(type, handler, options))
}
