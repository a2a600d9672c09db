import { computed, nextTick, ref, watch, type Ref } from 'vue'
import { helpContent, helpLanguage, loadHelpContent } from './helpContent'
import { helpPanel, openHelp } from './helpPanel'
import { helpTopicBySlug } from './helpTopics'
import type { HelpPlace } from './records'
import { searchHelp } from './searchHelp'

const highlightFor = 1800

/** What the open help shows on its page: what a search has found, a topic or the contents. */
export function useHelpReading(page: Ref<HTMLElement | null>) {
  const query = ref('')
  const language = ref(helpLanguage())
  const isLoading = ref(false)

  const isSearching = computed(() => query.value.trim().length >= 2)
  const hits = computed(() => (isSearching.value ? searchHelp(query.value) : []))
  const topic = computed(() => helpTopicBySlug(helpPanel.slug))

  async function load(force = false) {
    isLoading.value = true
    await loadHelpContent(force)
    isLoading.value = false
  }

  async function show({ slug, section }: HelpPlace) {
    query.value = ''
    openHelp(slug, section)
    // The same section once more: people have scrolled away from it.
    await nextTick()
    scrollToSection()
  }

  function scrollToSection() {
    const { section } = helpPanel
    const heading =
      section && page.value?.querySelector<HTMLElement>(`.help-text #${CSS.escape(section)}`)
    page.value?.scrollTo({ top: heading ? topWithin(page.value, heading) - 8 : 0 })
    if (!heading) return
    heading.classList.add('help-target')
    setTimeout(() => heading.classList.remove('help-target'), highlightFor)
  }

  watch(
    () => helpPanel.open,
    (isOpen) => {
      if (!isOpen) return
      query.value = ''
      language.value = helpLanguage()
      if (helpContent.value?.lang === language.value) void loadHelpContent()
      else void load()
    },
    { immediate: true },
  )
  watch(
    [page, () => helpPanel.slug, () => helpPanel.section, isSearching, isLoading],
    scrollToSection,
    { flush: 'post' },
  )

  return { query, language, isLoading, isSearching, hits, topic, load, show }
}

/** The topic's text begins below its summary and contents, and counts from its own beginning. */
function topWithin(page: Element, heading: HTMLElement): number {
  const { offsetTop, offsetParent } = heading
  const isInside = offsetParent instanceof HTMLElement && offsetParent !== page
  return offsetTop + (isInside ? topWithin(page, offsetParent) : 0)
}
