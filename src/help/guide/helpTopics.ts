/*
 * Decides which topics of the loaded help a reader gets, by edition and by an optional check, both
 * set through `configureHelp`. Until the content is loaded, the list is empty and no slug is
 * found.
 */
import { helpContent } from './helpContent'
import type { HelpTopic } from './records'

interface HelpConfig {
  /** The edition whose topics open for a screen. */
  app: string
  /** The editions whose topics can be read. */
  apps: string[]
  canRead?: (topic: HelpTopic) => boolean
}

/**
 * Not reactive: a computed value that has read it isn't worked out again when it is replaced.
 */
let config: HelpConfig = { app: 'qesh', apps: ['qesh'] }

export function configureHelp(newConfig: HelpConfig) {
  config = newConfig
}

export function helpEdition(): string {
  return config.app
}

export function editionOf({ app = 'qesh' }: HelpTopic): string {
  return app
}

export function isHelpTopicReadable(topic: HelpTopic): boolean {
  return config.apps.includes(editionOf(topic)) && (config.canRead?.(topic) ?? true)
}

export function readableHelpTopics(): HelpTopic[] {
  return helpContent.value?.topics.filter(isHelpTopicReadable) ?? []
}

export function helpTopicBySlug(slug: string): HelpTopic | undefined {
  return readableHelpTopics().find((topic) => topic.slug === slug)
}
