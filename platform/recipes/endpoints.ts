import { recipeAccessEndpoints } from './access.ts'
import { libraryEndpoints } from './library.ts'
import { recipeBookEndpoints } from './recipeBook.ts'
import { recipeEditingEndpoints } from './recipeEditing.ts'
import { sourceEndpoints } from './sources.ts'

export const recipeEndpoints = [
  ...libraryEndpoints,
  ...recipeAccessEndpoints,
  ...recipeBookEndpoints,
  ...recipeEditingEndpoints,
  ...sourceEndpoints,
]
