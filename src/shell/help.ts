/** Whether the signed-in person may read this topic of the help. */
export function helpTopicReadable(_slug: string): boolean {
  return false
}

/** Opens the help at a topic. */
export function openHelp(_slug: string) {}
