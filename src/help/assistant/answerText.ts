/** The assistant's light markup as plain text with bullets. */
export function cleanAssistantAnswer(text: string): string {
  return text
    .replaceAll(/\*\*(.+?)\*\*/gs, '$1')
    .replaceAll(/^[ \t]*[*-][ \t]+/gm, '• ')
    .replaceAll('`', '')
    .trim()
}
