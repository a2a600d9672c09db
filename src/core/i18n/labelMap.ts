/** Texts by label key, as the server sends them and the built-in dictionaries hold them. */
export type LabelMap = Readonly<Record<string, string>>
