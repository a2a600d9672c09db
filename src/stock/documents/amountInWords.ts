/**
 * Spells an amount in Polish words and leaves the grosze as digits. Millions, thousands and the
 * rest are spelt as groups of up to 999, each large group followed by its noun in the right form.
 * A word's index is its digit, so the leading spaces count: split turns them into empty entries
 * that are dropped when joining.
 */
const hundreds =
  ' sto dwieście trzysta czterysta pięćset sześćset siedemset osiemset dziewięćset'.split(' ')
const tens =
  '  dwadzieścia trzydzieści czterdzieści pięćdziesiąt sześćdziesiąt siedemdziesiąt osiemdziesiąt dziewięćdziesiąt'.split(
    ' ',
  )
const teens =
  'dziesięć jedenaście dwanaście trzynaście czternaście piętnaście szesnaście siedemnaście osiemnaście dziewiętnaście'.split(
    ' ',
  )
const ones = ' jeden dwa trzy cztery pięć sześć siedem osiem dziewięć'.split(' ')

function belowThousand(number: number): (string | undefined)[] {
  const rest = number % 100
  const small =
    rest >= 10 && rest < 20 ? [teens[rest - 10]] : [tens[Math.floor(rest / 10)], ones[rest % 10]]
  return [hundreds[Math.floor(number / 100)], ...small]
}

function counted(number: number, [one, few, many]: readonly [string, string, string]): string {
  if (number === 1) return one
  // 12 to 14 take the third form despite their last digit: 22 gives "złote", 112 "złotych".
  const isTeen = number % 100 >= 12 && number % 100 <= 14
  return number % 10 >= 2 && number % 10 <= 4 && !isTeen ? few : many
}

/** An amount as invoices spell it out: "sto dwanaście złotych 05/100". In Polish, as they are. */
export function amountInWords(amount: number): string {
  // 1.005 * 100 is 100.49999999999999 in floats; the tiny addend lifts it over the half, so it
  // becomes 101.
  const cents = Math.round(amount * 100 + 1e-6)
  const whole = Math.floor(cents / 100)
  const millions = Math.floor(whole / 1_000_000)
  const thousands = Math.floor((whole % 1_000_000) / 1000)
  // One thousand is plain "tysiąc", so its digit is spelt only above 1.
  const words = [
    ...(millions
      ? [...belowThousand(millions), counted(millions, ['milion', 'miliony', 'milionów'])]
      : []),
    ...(thousands > 1 ? belowThousand(thousands) : []),
    thousands && counted(thousands, ['tysiąc', 'tysiące', 'tysięcy']),
    ...belowThousand(whole % 1000),
  ]
  const spelt = words.filter(Boolean).join(' ') || 'zero'
  const coins = String(cents % 100).padStart(2, '0')
  return `${spelt} ${counted(whole, ['złoty', 'złote', 'złotych'])} ${coins}/100`
}
