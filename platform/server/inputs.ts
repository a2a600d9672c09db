import { Refusal } from './endpoint.ts'

/** A text that the request must carry, without blanks around it. */
export function textOf(value: unknown, code = 'BAD_REQUEST'): string {
  const text = typeof value === 'string' ? value.trim() : ''
  if (!text) throw new Refusal(400, code)
  return text
}

/** A list that the request must carry, possibly empty. */
export function listOf<Entry>(value: Entry[] | undefined): Entry[] {
  if (!Array.isArray(value)) throw new Refusal(400, 'BAD_REQUEST')
  return value
}

/** A list of texts that the request must carry, possibly empty. */
export function textsOf(value: unknown): string[] {
  if (!Array.isArray(value)) throw new Refusal(400, 'BAD_REQUEST')
  return value.map((entry) => textOf(entry))
}

export function choiceOf<const Choice extends string>(
  value: unknown,
  choices: readonly Choice[],
  code = 'BAD_REQUEST',
): Choice {
  const choice = choices.find((one) => one === value)
  if (!choice) throw new Refusal(400, code)
  return choice
}

/** The files under one name of a form: one, several or none. */
export function filesOf(value: unknown): File[] {
  return [value].flat().filter((part) => part instanceof File)
}

/** A number that the request must carry, maybe with a least and a greatest value. */
export function numberOf(value: unknown, least = -Infinity, greatest = Infinity): number {
  if (typeof value !== 'number' || !(value >= least && value <= greatest)) {
    throw new Refusal(400, 'BAD_REQUEST')
  }
  return value
}
