import { apiCallNoData } from './client'
import { ApiError } from './errors'

/** What somebody else has deleted, or a first try whose answer was lost, is gone all the same. */
export async function deleteRecord(path: string): Promise<void> {
  try {
    await apiCallNoData(path, { method: 'DELETE' })
  } catch (error) {
    const isGone = error instanceof ApiError && error.statusCode === 404
    if (!isGone) throw error
  }
}
