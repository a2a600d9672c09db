import { readStored, writeStored } from '@/core/deviceStorage'

/** Ids that this device remembers, the newest of them. */
export function rememberedIds(key: string, most: number) {
  /** Also holds where nothing can be stored. */
  const added = new Set<string>()

  function stored(): string[] {
    try {
      const list: unknown = JSON.parse(readStored(key) ?? '[]')
      return Array.isArray(list) ? list.map(String) : []
    } catch {
      return []
    }
  }

  return {
    has: (id: string) => added.has(id) || stored().includes(id),
    add(id: string) {
      added.add(id)
      const others = stored().filter((one) => one !== id)
      writeStored(key, JSON.stringify([...others, id].slice(-most)))
    },
  }
}
