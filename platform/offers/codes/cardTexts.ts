/** What invites guests to scan a card, by language: nobody has to translate it. */
export const cardTexts: Record<string, string> = {
  en: 'Scan and order',
  pl: 'Zeskanuj i zamów',
  de: 'Scannen und bestellen',
  es: 'Escanea y pide',
  fr: 'Scannez et commandez',
  it: 'Scansiona e ordina',
  pt: 'Digitalize e peça',
  ru: 'Сканируйте и заказывайте',
  uk: 'Скануйте та замовляйте',
  cs: 'Naskenujte a objednejte',
  ro: 'Scanați și comandați',
  nl: 'Scan en bestel',
  tr: 'Tara ve sipariş ver',
}
