/*
 * Answers each message with the outcome of one exchange under the same id; a failure travels as a
 * string, and data passes one row sender kept between messages.
 */
import { exchange } from '../exchange'
import type { ReaderReply, ReaderRequest } from './readBeside'
import { rowSender } from './rows'

const withoutKnownRows = rowSender()

addEventListener('message', async ({ data }: MessageEvent<ReaderRequest>) => {
  const { id, url, request, patience } = data
  const outcome = await exchange(url, request, patience).catch(String)
  if (typeof outcome === 'object' && outcome.envelope) {
    outcome.envelope.data = withoutKnownRows(url, outcome.envelope.data)
  }
  postMessage({ id, outcome } satisfies ReaderReply)
})
