/*
 * Holds each answer back to watch how oneSaveAtATime queues saves.
 */
import { expect, test } from 'vitest'
import { oneSaveAtATime } from './oneSaveAtATime'

test('saves follow each other, and the last one sends the newest value', async () => {
  let value = 1
  const sent: number[] = []
  const answers: ((fails?: boolean) => void)[] = []
  const { save, settled } = oneSaveAtATime(() => {
    sent.push(value)
    return new Promise<void>((done, refuse) =>
      answers.push((fails) => (fails ? refuse(new Error('offline')) : done())),
    )
  })

  const first = save()
  value = 2
  const second = save()
  value = 3
  // Whoever asks while a save is waiting shares its promise. The value is read on sending, so 3
  // goes out and 2 never does.
  expect(save()).toBe(second)
  expect(sent).toEqual([1])

  answers[0]?.(true)
  await expect(first).rejects.toThrow('offline')
  await expect.poll(() => sent).toEqual([1, 3])
  // Waits for the save of 3, then finds that of 4 begun meanwhile and waits for it, too.
  const idle = settled()
  value = 4
  const last = save()
  answers[1]?.()
  await second
  await expect.poll(() => sent).toEqual([1, 3, 4])
  answers[2]?.()
  await Promise.all([last, idle])

  void save()
  expect(sent).toEqual([1, 3, 4, 4])
})
