import type { Labels } from '@/core/i18n/labels'
import { formatPlural } from '@/core/i18n/plural'
import type { OrbView } from './orbView'

interface Greeting {
  firstName: string | null
  isOwner: boolean
  view: Pick<OrbView, 'mode' | 'done' | 'total'>
  /** The next step by name. */
  nextTitle: string
  /** How many steps were left when the person was last greeted. */
  leftBefore: number | null
}

export function stepsLeft({ done, total }: Pick<OrbView, 'done' | 'total'>): number {
  return Math.max(0, total - done)
}

/** What is said aloud: how much is left, and with what to go on. */
export function greetingText(labels: Labels, greeting: Greeting): string {
  const { isOwner, view, nextTitle, leftBefore } = greeting
  const name = greeting.firstName?.trim()
  const hello = `${labels.ORB_SAY_HELLO}${name ? `, ${name}` : ''}.`
  const left = stepsLeft(view)
  const next = (lead: string) => nextTitle && `${lead}: ${nextTitle}.`
  const sentences = () => {
    if (!isOwner) {
      return [formatPlural(labels.ORB_MY_PART_CNT, { n: left }), next(labels.ORB_SAY_NEXT)]
    }
    if (view.mode === 'ready') return [labels.ORB_SAY_READY]
    const gone = Math.max(0, (leftBefore ?? left) - left)
    return [
      gone && formatPlural(labels.ORB_SAY_DIFF_CNT, { n: gone }),
      formatPlural(labels.ORB_SAY_LEFT_CNT, { n: left }),
      next(labels.ORB_SAY_CONTINUE),
    ]
  }
  return [hello, ...sentences()].filter(Boolean).join(' ')
}
