/*
 * Builds a chapter for each group that has dishes, and in it an entry for each dish with its
 * ingredients and amounts. The finished HTML goes to `openPrintable` with the book's own rules
 * after the base style.
 */
import { sectionHeading, titleLines } from '../documentBody'
import { baseDocumentStyle } from '../documentStyle'
import { escapeHtml } from '../documentText'
import { openPrintable } from '../openPrintable'
import recipeBookStyle from './recipeBook.css?inline'

export interface RecipeGroup {
  heading: string
  dishes: RecipeDish[]
}

export interface RecipeDish {
  name: string
  /** Printed small after the name. */
  sub?: string
  /**
   * May be empty: the dish is still printed and counted, with a text in place of the list.
   */
  lines: { name: string; qty: string }[]
}

/** Dishes with what goes into them, in two columns. */
export function printRecipeBook(
  title: string,
  subtitle: string | undefined,
  groups: RecipeGroup[],
  textWithoutLines: string,
  printLabel?: string,
  openedWindow?: Window | null,
) {
  const chapters = groups
    .filter(({ dishes }) => dishes.length)
    .map(({ heading, dishes }) => {
      // The mapping is spelled out because `dishHtml` takes the text as its second argument, where
      // `map` would pass the index.
      const entries = dishes.map((dish) => dishHtml(dish, textWithoutLines))
      return `${sectionHeading(heading, dishes.length)}<div class="dishes">${entries.join('')}</div>`
    })
  openPrintable(
    title,
    titleLines(title, subtitle) + chapters.join(''),
    baseDocumentStyle + recipeBookStyle,
    printLabel,
    openedWindow,
  )
}

function dishHtml({ name, sub, lines }: RecipeDish, textWithoutLines: string): string {
  const small = sub ? ` <small>${escapeHtml(sub)}</small>` : ''
  const ingredients = lines.map(
    (line) =>
      `<li>${escapeHtml(line.name)}<i></i><span class="amount">${escapeHtml(line.qty)}</span></li>`,
  )
  // Without ingredients the paragraph replaces the whole list, so no empty `<ul>` is printed.
  const content = ingredients.length
    ? `<ul>${ingredients.join('')}</ul>`
    : `<p class="empty">${escapeHtml(textWithoutLines)}</p>`
  return `<div class="dish"><h3>${escapeHtml(name)}${small}</h3>${content}</div>`
}
