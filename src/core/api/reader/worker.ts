import { exchange } from '../exchange'
import type { ReaderReply, ReaderRequest } from './readBeside'
import { rowSender } from './rows'

const withoutKnownRows = rowSender()

addEventListener('message', async ({ data }: MessageEvent<ReaderRequest>) => {
  const { id, url, request } = data
  const outcome = await exchange(url, request).catch(String)
  if (typeof outcome === 'object') {
    outcome.envelope.data = withoutKnownRows(url, outcome.envelope.data)
  }
  postMessage({ id, outcome } satisfies ReaderReply)
})
