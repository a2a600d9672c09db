import { runtimeConfig } from '@/core/config'

/** Raises what guests, devices or the network do in this test's world: `simulate('/fault', …)`. */
export async function simulate<Result = unknown>(path: string, body: unknown = {}) {
  const reply = await fetch(`${runtimeConfig().apiBase}/sim${path}`, {
    method: 'POST',
    body: JSON.stringify(body),
  })
  const result = (await reply.json()) as Result & { error?: string }
  if (!reply.ok) throw new Error(result.error)
  return result
}

interface LoggedRequest {
  method: string
  path: string
  headers: Record<string, string>
  body: unknown
}

/** The requests that reached the platform, oldest first, such as `requestsTo('POST /auth/login')`. */
export async function requestsTo(call: string): Promise<LoggedRequest[]> {
  const all = await simulate<LoggedRequest[]>('/requests')
  return all.filter(({ method, path }) => `${method} ${path}`.startsWith(call))
}
