import { lastErrorSummary } from '@/core/api/lastError'
import { appVersionText } from './appVersion'
import { describeDevice } from './describeDevice'

/** A comment on the application, with what its makers need to find the spot. */
interface FeedbackRecord {
  text: string
  /** The edition of the application. */
  app: string
  screen: string
  appVersion: string
  device: string
  lang: string
  skin?: string
  lastError?: string
}

interface Comment {
  text: string
  app: string
  screen: string
  lang: string
}

export async function feedbackRecord({
  text,
  app,
  screen,
  lang,
}: Comment): Promise<FeedbackRecord> {
  const skin = document.documentElement.dataset.style?.slice(0, 20)
  const lastError = lastErrorSummary()
  return {
    text,
    app,
    screen: screen.slice(0, 200),
    appVersion: (await appVersionText()).slice(0, 40),
    device: describeDevice().slice(0, 120),
    lang: (lang || 'pl').toLowerCase().slice(0, 5),
    ...(skin && { skin }),
    ...(lastError && { lastError }),
  }
}
