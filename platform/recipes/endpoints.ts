/*
 * Joins the endpoint lists of the recipe modules into a single flat one, so that they can be
 * registered together; a further module's list has to be spread in here as well.
 */
import { recipeAccessEndpoints } from './access.ts'
import { ingredientBulkEndpoints } from './bulk.ts'
import { estimateEndpoints } from './estimate.ts'
import { libraryEndpoints } from './library.ts'
import { recipeBookEndpoints } from './recipeBook.ts'
import { recipeEditingEndpoints } from './recipeEditing.ts'
import { sourceEndpoints } from './sources.ts'
import { wizardEndpoints } from './wizard.ts'

export const recipeEndpoints = [
  ...estimateEndpoints,
  ...ingredientBulkEndpoints,
  ...libraryEndpoints,
  ...recipeAccessEndpoints,
  ...recipeBookEndpoints,
  ...recipeEditingEndpoints,
  ...sourceEndpoints,
  ...wizardEndpoints,
]
