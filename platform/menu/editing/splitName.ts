const longest = 48
const breaks = /\s*,\s*|\s*\(\s*|\s+(?=(?:z|ze|with)\s)/gi

/** Cuts the recipe off a name that is too long for a ticket: the rest belongs to the description. */
export function splitName(name: string) {
  if (name.length <= longest) return { changed: false, name, tail: '' }
  const cut = [...name.matchAll(breaks)].find(({ index }) => index > 0)
  if (!cut) return { changed: false, name, tail: '' }
  const tail = name.slice(cut.index + cut[0].length).replace(/\)$/, '')
  return { changed: true, name: name.slice(0, cut.index), tail: tail.trim() }
}
