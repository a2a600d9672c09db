import { confirmDone } from '@/components/notices/notices'

/** Says what has come of something; a long answer stays for as long as it takes to read. */
export function tellDone(text: string) {
  confirmDone(text, text.length > 90 ? 8000 : 3500)
}
