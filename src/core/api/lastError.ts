interface LastRequestError {
  at: number
  code: string
  method: string
  path: string
}

let last: LastRequestError | null = null

/** Paths whose second part is a secret that still works: it must not travel with a report. */
const secretPaths = /^(\/(?:invite|public\/shift-link)\/)[^/]+/

export function recordRequestError(code: string, method: string, path: string) {
  const shownPath = (path.split('?')[0] ?? '').replace(secretPaths, '$1…')
  last = { at: Date.now(), code: code.slice(0, 120), method, path: shownPath.slice(0, 150) }
}

/** The last failure in one line, for a feedback report; null when there is none or it is older. */
export function lastErrorSummary(maxAge = 5 * 60_000): string | null {
  if (!last || Date.now() - last.at > maxAge) return null
  return `${last.code} · ${last.method} ${last.path}`.slice(0, 300)
}
