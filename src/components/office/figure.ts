/** The colour of a `FigureTile`'s ground. What is good, doubtful or bad bears a sign, too. */
export type FigureTint = 'primary' | 'secondary' | 'success' | 'info' | 'warning' | 'error'

/** Stands below the figure. */
export type FigureRow = readonly [label: string, value: string]
