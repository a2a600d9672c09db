/** A download that reads its address late would otherwise find it gone. */
const addressLifetime = 5000

/** Lets the browser keep a file under this name. */
export function downloadFile(file: Blob, fileName: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = fileName
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), addressLifetime)
}
