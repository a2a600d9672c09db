/** Whether the signed-in person may read this topic of the help. */
export function helpTopicReadable(_slug: string): boolean {
  return false
}

/** Opens the help at a topic. */
export function openHelp(_slug: string) {}

/** Fetches the help in the background, so that it opens without a wait. */
export async function loadHelpContent() {}

/** Opens the help for the page at this path. */
export function openHelpForRoute(_path: string) {}
