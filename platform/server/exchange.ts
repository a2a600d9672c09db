/** Everything that the platform says, in the envelope that the application unpacks. */
export function envelope(
  statusCode: number,
  data: unknown,
  error: string | null,
  headers?: Headers,
): Response {
  return Response.json({ error, data, statusCode }, { status: statusCode, headers })
}

/** What an endpoint answered; a file it hands out as it is. */
export function replyOf(data: unknown, headers: Headers): Response {
  if (!(data instanceof Response)) return envelope(200, data, null, headers)
  // A repeated request gets the same file once more.
  const file = data.clone()
  for (const [name, value] of headers) file.headers.append(name, value)
  return file
}

/** A form's fields by name. Several parts of one name are a list. */
export async function readBody(request: Request): Promise<unknown> {
  const type = request.headers.get('Content-Type') ?? ''
  if (type.startsWith('multipart/')) {
    const form = await request.formData()
    const fields = [...new Set(form.keys())].map((name) => [name, form.getAll(name)] as const)
    return Object.fromEntries(fields.map(([name, parts]) => [name, parts[1] ? parts : parts[0]]))
  }
  const text = await request.text()
  return text ? (JSON.parse(text) as unknown) : null
}
