/*
 * Pairs raw answers with the text people should read, including a sum whose asterisk and hyphen
 * must stay.
 */
import { expect, test } from 'vitest'
import { cleanAssistantAnswer } from './answerText'

test.each([
  ['**Sos** i **mąka**', 'Sos i mąka'],
  ['Weź:\n - mąkę\n* wodę\n', 'Weź:\n• mąkę\n• wodę'],
  ['- **Sól** do smaku', '• Sól do smaku'],
  ['```\n`180` stopni\n```', '180 stopni'],
  ['5 * 3, a nie 5-3', '5 * 3, a nie 5-3'],
])('%j reads %j', (answer, text) => {
  expect(cleanAssistantAnswer(answer)).toBe(text)
})
