/** The help in one language, as the public help site publishes it. */
export interface HelpContent {
  lang: string
  topics: HelpTopic[]
  /** The table of contents. */
  groups: HelpGroup[]
  /** Which section explains a place on a screen: its `data-find` key to a link within the help. */
  find: Record<string, string>
}

interface HelpGroup {
  key: string
  title: string
  /** The topics by their slugs. */
  topics: string[]
}

export interface HelpTopic {
  slug: string
  title: string
  lead: string
  /** Key of the group. */
  group: string
  /** The screen that the topic explains; "*" stands for any part of a route. */
  screen: string
  /** All screens that the topic explains, where there are several. */
  screens?: string[]
  /** Of several topics on a screen, the lowest opens. */
  order?: number
  toc: { id: string; title: string }[]
  html: string
  /** The edition of the application: "qesh" is the staff's, "guest" the guests'. */
  app?: string
  /** Whose work it is about. */
  roles?: string[]
  /** The language it is really written in, until somebody translates it; Polish without it. */
  lang?: string
  search: HelpSearchEntry[]
}

/** A piece of a topic that can be found. */
export interface HelpSearchEntry {
  /** Its section; empty for the topic's opening. */
  id: string
  title: string
  text: string
  /** The `data-find` key of the place on the topic's screen; empty without one. */
  find: string
}

/** A place within the help. */
export interface HelpPlace {
  slug: string
  /** Empty for the top of the topic. */
  section: string
}
