import { useRouter, type Router } from 'vue-router'
import { markBackNavigation } from '../motion/navigationMarks'

/** Whether the page that is shown was reached from another one. */
export function hasWayBack({ options }: Router): boolean {
  return Boolean(options.history.state['back'])
}

/** The one rule for "back": where the person came from, else a page that lies above this one. */
export function useBackNav() {
  const router = useRouter()

  function goBack(fallback = '/') {
    if (hasWayBack(router)) return router.back()
    markBackNavigation()
    void router.push(fallback)
  }

  return { canGoBack: () => hasWayBack(router), goBack }
}
