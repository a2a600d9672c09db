import { escapeHtml } from './documentText'

export interface Captions {
  print: string
  share: string
  close: string
}

export interface ShareOption {
  /** Caption of the share button. */
  label?: string
  /** What goes out where only a text can be shared. */
  text: string
}

/** A whole page that needs nothing from elsewhere. */
export function documentPage(title: string, style: string, body: string): string {
  return `<!doctype html>
<html>
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escapeHtml(title)}</title>
<style>${style}</style>
</head>
<body>
${body}
</body>
</html>`
}
