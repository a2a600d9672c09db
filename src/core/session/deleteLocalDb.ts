/** Deletes a local database. Settles in any case: one in use goes when its last user does. */
export function deleteLocalDb(name: string): Promise<void> {
  return new Promise((resolve) => {
    try {
      const request = indexedDB.deleteDatabase(name)
      for (const end of ['success', 'error', 'blocked']) {
        request.addEventListener(end, () => resolve())
      }
    } catch {
      resolve()
    }
  })
}
