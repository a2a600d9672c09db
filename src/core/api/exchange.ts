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
  /** Empty where no envelope came: a gateway has an error page of its own. */
  envelope: Partial<ReplyEnvelope>
}

/** Sends one request and reads the whole answer. Fails if there is none. */
export async function exchange(url: string, request: RequestInit): Promise<Reply> {
  const response = await fetch(url, request)
  const { ok, status, headers } = response
  const envelope = parseEnvelope(await response.text())
  return { ok, status, freshToken: headers.get('x-session-token'), envelope }
}

function parseEnvelope(text: string): Partial<ReplyEnvelope> {
  try {
    return (JSON.parse(text) as Partial<ReplyEnvelope> | null) ?? {}
  } catch {
    return {}
  }
}
