/** What the server answers, on success and on refusal. */
export interface ReplyEnvelope<Data = unknown> {
  error: string | null
  data: Data | null
  statusCode: number
}

/** A reply as far as anybody here reads it. */
export interface Reply {
  ok: boolean
  status: number
  /** The fresh token that replies to a bearer session can carry. */
  freshToken: string | null
  /**
   * Null where somebody else spoke in the server's place: a gateway, the page of a café's network. Also
   * where the answer broke off. Whatever the status says then, it says nothing about the request.
   */
  envelope: ReplyEnvelope | null
}

/** An answer that has begun may take its time on a slow network (ms). */
const longestAnswer = 120_000

/** Sends one request and reads the whole answer. Fails if none has begun in time (ms). */
export async function exchange(
  url: string,
  request: RequestInit,
  patience: number,
): Promise<Reply> {
  const end = new AbortController()
  const endAfter = (ms: number) => (ms < Infinity ? setTimeout(() => end.abort(), ms) : undefined)
  let timer = endAfter(patience)
  try {
    const response = await fetch(url, { ...request, signal: end.signal })
    clearTimeout(timer)
    timer = endAfter(longestAnswer)
    const { ok, status, headers } = response
    const envelope = readEnvelope(await response.text(), ok)
    return { ok, status, freshToken: headers.get('x-session-token'), envelope }
  } finally {
    clearTimeout(timer)
  }
}

/** The server never refuses anything without a word. */
function readEnvelope(text: string, isSuccess: boolean): ReplyEnvelope | null {
  try {
    const reply = JSON.parse(text) as Partial<ReplyEnvelope> | null
    const { statusCode, error = null, data = null } = reply ?? {}
    if (typeof statusCode !== 'number' || !(isSuccess || error)) return null
    return { error, data, statusCode }
  } catch {
    return null
  }
}
