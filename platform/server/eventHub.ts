export interface LiveSubscriber {
  venueId: string | null
  send(frame: string): void
  end(): void
}

/** The open live streams of a world. */
export class EventHub {
  private readonly subscribers = new Set<LiveSubscriber>()

  subscribe(subscriber: LiveSubscriber): () => void {
    this.subscribers.add(subscriber)
    return () => this.subscribers.delete(subscriber)
  }

  /** Tells every stream of the venue; all of them without one. */
  publish(type: string, data: unknown = {}, venueId?: string) {
    const frame = `data: ${JSON.stringify({ type, data })}\n\n`
    for (const subscriber of this.subscribers) {
      if (!venueId || subscriber.venueId === venueId) subscriber.send(frame)
    }
  }

  /** Announces the end of every stream and closes it, as a server that restarts does. */
  shutDown() {
    this.publish('shutdown')
    for (const subscriber of this.subscribers) subscriber.end()
  }
}
