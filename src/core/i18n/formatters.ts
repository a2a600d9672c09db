/**
 * The browser's formatters, made once for each way of writing: to make one takes a hundred times as
 * long as to use it, and a full board writes hundreds of amounts and times.
 */
export const numberFormat = keeping(
  (locale, options: Intl.NumberFormatOptions) => new Intl.NumberFormat(locale, options),
)

export const dateFormat = keeping(
  (locale, options: Intl.DateTimeFormatOptions) => new Intl.DateTimeFormat(locale, options),
)

function keeping<Options, Format>(make: (locale: string, options: Options) => Format) {
  const formats = new Map<string, Format>()
  return (locale: string, options: Options): Format => {
    const way = locale + JSON.stringify(options)
    const format = formats.get(way) ?? make(locale, options)
    formats.set(way, format)
    return format
  }
}
