/*
 * Builds the help in Polish and English from two JSON files, once, when the module loads. The
 * Polish file gives the structure: topics, sections, screens and roles. The English one only gives
 * words, which are laid over that structure by slug and section id before both go through the same
 * publishing step.
 */
import type { HelpContent, HelpTopic } from '../../src/help/guide/records.ts'
import english from './texts/en.json'
import polish from './texts/pl.json'

interface Topic {
  slug: string
  title: string
  lead: string
  group: string
  screens: string[]
  roles: string[]
  order?: number
  sections: Section[]
  /** Polish without it. */
  lang?: string
}

interface Section {
  id: string
  title: string
  /** As markup. */
  text: string
  /** The place in the application that it speaks of. */
  find?: string
}

interface Translation {
  title: string
  lead: string
  sections: Record<string, Pick<Section, 'title' | 'text'>>
}

const topics: Topic[] = polish.topics
const translations: Record<string, Translation> = english.topics

/** The help as it is published. Other languages have none yet: the application makes do. */
export const helpFiles: Record<string, HelpContent> = {
  pl: helpFile('pl', polish.groups, topics),
  en: helpFile('en', english.groups, topics.map(inEnglish)),
}

/**
 * What has no translation stays Polish: a whole topic is returned as it is, a single section keeps
 * its own title and text.
 */
function inEnglish(topic: Topic): Topic {
  const words = translations[topic.slug]
  if (!words) return topic
  const sections = topic.sections.map((section) => ({ ...section, ...words.sections[section.id] }))
  // The sections must come after the words, whose own sections are a record by id and would
  // replace the list.
  return { ...topic, ...words, sections, lang: 'en' }
}

function helpFile(lang: string, groups: Record<string, string>, topics: Topic[]): HelpContent {
  // Pairs each place in the application with the section about it. If two sections name the same
  // place, the later one wins.
  const places = topics.flatMap(({ slug, sections }) =>
    sections.flatMap(({ id, find }) => (find ? [[find, `/pl/pomoc-qesh/${slug}/#${id}`]] : [])),
  )
  return {
    lang,
    groups: Object.entries(groups).map(([key, title]) => ({
      key,
      title,
      topics: topics.filter(({ group }) => group === key).map(({ slug }) => slug),
    })),
    find: Object.fromEntries(places),
    topics: topics.map(published),
  }
}

function published({ sections, ...topic }: Topic): HelpTopic {
  const { title, lead, screens } = topic
  // The search text loses its tags, a run of them becoming one space: "<p>Kawa</p><p>Mleko</p>" is
  // searched as "Kawa Mleko".
  return {
    ...topic,
    screen: screens[0] ?? '',
    toc: sections.map(({ id, title }) => ({ id, title })),
    html: sections.map(sectionMarkup).join(''),
    search: [
      { id: '', title, text: lead, find: '' },
      ...sections.map(({ id, title, text, find = '' }) => ({
        id,
        title,
        text: text.replaceAll(/(<[^>]+>)+/g, ' ').trim(),
        find,
      })),
    ],
  }
}

function sectionMarkup({ id, title, text, find }: Section): string {
  const place = find ? `<p><a data-help-go="${find}"></a></p>` : ''
  return `<h2 id="${id}">${title}</h2>${text}${place}`
}
