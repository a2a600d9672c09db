/*
 * Checks with real forms and responses that uploaded parts survive `readBody` and that `replyOf`
 * can hand out one file repeatedly.
 */
import { expect, test } from 'vitest'
import { readBody, replyOf } from './exchange.ts'
import { filesOf } from './inputs.ts'

test('every page of a photographed menu arrives', async () => {
  const form = new FormData()
  for (const page of ['1.jpg', '2.jpg', '3.jpg']) form.append('files', new File([page], page))
  form.append('language', 'pl')
  const body = (await readBody(new Request('http://x', { method: 'POST', body: form }))) as {
    files: unknown
  }
  // Three parts of one name have to stay a list in their order, while the single `language` stays
  // a plain string.
  expect(filesOf(body.files).map(({ name }) => name)).toEqual(['1.jpg', '2.jpg', '3.jpg'])
  expect(body).toMatchObject({ language: 'pl' })
  // A lone part arrives without a list, so `filesOf` has to accept a bare file.
  expect(filesOf(new File([], 'one.pdf'))).toHaveLength(1)
})

test('a file goes out as it is, also to whoever asks again', async () => {
  const file = new Response('a,b', { headers: { 'Content-Type': 'text/csv' } })
  // A response body can be read only once, so the second round fails unless `replyOf` clones it.
  // The changing token shows that headers of the first reply don't stick to the original.
  for (const attempt of [1, 2]) {
    const reply = replyOf(file, new Headers({ 'x-session-token': `${attempt}` }))
    expect([reply.headers.get('Content-Type'), await reply.text()]).toEqual(['text/csv', 'a,b'])
    expect(reply.headers.get('x-session-token')).toBe(`${attempt}`)
  }
})
