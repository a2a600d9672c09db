import type { LiveEventType } from '../../src/core/live/events.ts'
import type { Session } from '../account/sessions.ts'

/** What a change may tell the venue; that the stream is back is noticed by the page itself. */
export type EventType = Exclude<LiveEventType, 'reconnected'>

interface LiveSubscriber {
  /** Who listens, and in which venue they are now. */
  session: Session
  send(frame: string): void
  end(): void
}

/** Whom an event is for: everybody in a venue, or one person on all their devices. */
interface Audience {
  venueId?: string
  userId?: string
}

/** The open live streams of a world. */
export class EventHub {
  private readonly subscribers = new Set<LiveSubscriber>()

  subscribe(subscriber: LiveSubscriber): () => void {
    this.subscribers.add(subscriber)
    return () => this.subscribers.delete(subscriber)
  }

  /** Tells every stream of the audience; all of them without one. */
  publish(type: EventType | 'shutdown', data: unknown = {}, { venueId, userId }: Audience = {}) {
    const frame = `data: ${JSON.stringify({ type, data })}\n\n`
    for (const subscriber of this.subscribers) {
      const { user, venueId: venueNow } = subscriber.session
      const isMeant = (!venueId || venueId === venueNow) && (!userId || userId === user.id)
      if (isMeant) subscriber.send(frame)
    }
  }

  /** On how many pages somebody has the application open. */
  streamsOf(userId: string): number {
    return [...this.subscribers].filter(({ session }) => session.user.id === userId).length
  }

  /** Whoever is signed out hears nothing more. */
  endStreamsOf(session: Session) {
    for (const subscriber of this.subscribers) {
      if (subscriber.session === session) subscriber.end()
    }
  }

  /** Announces the end of every stream and closes it, as a server that restarts does. */
  shutDown() {
    this.publish('shutdown')
    for (const subscriber of this.subscribers) subscriber.end()
  }
}
