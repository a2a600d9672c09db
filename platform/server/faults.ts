/** A trouble to come, for trying out what the application does then. */
export interface Fault {
  /**
   * Answer with this status instead of doing anything: with a code or data as the platform does, or
   * else as a proxy, with a page of its own.
   */
  status?: number
  error?: string
  data?: unknown
  /** Do what was asked, then hang up without an answer; with a status, the proxy's page comes. */
  lose?: boolean
  /** Wait this many milliseconds first, or until the faults are cleared. */
  delay?: number
  /** Only requests whose path begins with this; all others pass. */
  path?: string
  method?: string
  /** How many requests it hits; without a number, every one until the faults are cleared. */
  times?: number
  /** Hits only every n-th matching request. */
  every?: number
}

interface LoggedRequest {
  method: string
  path: string
  headers: Record<string, string>
  body: unknown
}

const requestsKept = 10_000

export class Faults {
  readonly requests: LoggedRequest[] = []
  /** What the health check says of the database. */
  database = true
  private faults: (Fault & { seen: number })[] = []
  /** What ends each answer's delay. */
  private readonly delays = new Map<() => void, Fault>()

  /** Keeps what came in, without people's passwords and sessions. */
  note(request: LoggedRequest) {
    const text = JSON.stringify(request.body, (key, value: unknown) =>
      /password/i.test(key) ? '…' : value,
    )
    const { cookie: _, authorization: __, ...headers } = request.headers
    this.requests.push({ ...request, headers, body: text && (JSON.parse(text) as unknown) })
    if (this.requests.length > requestsKept) this.requests.shift()
  }

  add(fault: Fault) {
    this.faults.push({ ...fault, seen: 0 })
  }

  /** With a path, only the troubles that were announced with this one are over. */
  clear(path?: string) {
    const isOver = (fault: Fault) => path === undefined || fault.path === path
    this.faults = this.faults.filter((fault) => !isOver(fault))
    if (path === undefined) this.database = true
    for (const [end, fault] of this.delays) if (isOver(fault)) end()
  }

  /** Settles when the fault's delay is over. */
  pass(fault: Fault): Promise<void> {
    return new Promise((resolve) => {
      const end = () => {
        clearTimeout(timer)
        this.delays.delete(end)
        resolve()
      }
      const timer = setTimeout(end, fault.delay)
      this.delays.set(end, fault)
    })
  }

  /** The fault that hits this request, if any. */
  next(method: string, path: string): Fault | undefined {
    const matching = this.faults.filter(
      (fault) => path.startsWith(fault.path ?? '') && (!fault.method || fault.method === method),
    )
    for (const fault of matching) {
      fault.seen++
      if (fault.every && fault.seen % fault.every !== 0) continue
      if (fault.times !== undefined && --fault.times <= 0) {
        this.faults = this.faults.filter((other) => other !== fault)
      }
      return fault
    }
    return undefined
  }
}
