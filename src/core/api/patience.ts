/** Nobody waits longer at a table without a word (ms). */
const usual = 20_000
const long = 120_000

/** What a weak network still carries in a millisecond (bytes). */
const slowestNetwork = 10

/** Whoever asks an assistant to plan or write is told that it takes its time. */
const assistants = /\/ai(\/|$)|\/menu\/(recipes\/generate|assign-stations|prep-times\/suggest)/
/** A question has to be thought about, papers have to be read, and a printer prints line by line. */
const slowWork =
  /\/v1\/(assistant|fiscal)\/|\/(estimate|parse|scan|import|invoice-\w+|suggest-link|voice-match)$/
/** The venue's router tries a network for half a minute, and the state's system of invoices is no faster. */
const othersWork = /\/router\/backup-wifi(\/|$)|\/ksef\/(access|sales\/issue)$/

/** How long the server may take to begin its answer before it counts as silent (ms). */
export function patienceFor(url: string, body: unknown): number {
  if (body instanceof FormData) return long
  const [address = ''] = url.split('?')
  if (assistants.test(address)) return Infinity
  const sending = typeof body === 'string' ? body.length / slowestNetwork : 0
  const isSlow = slowWork.test(address) || othersWork.test(address)
  return (isSlow ? long : usual) + sending
}
