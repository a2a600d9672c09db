/** A file's content as a data URL. */
export function fileToDataUrl(file: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    const fail = () => reject(reader.error ?? new Error('read failed'))
    // An empty result fails as well; `reader.error` is null then, so the error made above is used.
    reader.addEventListener('load', () => (reader.result ? resolve(String(reader.result)) : fail()))
    reader.addEventListener('error', fail)
    reader.readAsDataURL(file)
  })
}
