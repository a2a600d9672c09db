/** The bytes in a text in the form of base64 that fits into an address. Fails on anything else. */
export function base64UrlBytes(encoded: string): Uint8Array<ArrayBuffer> {
  const base64 = encoded.replaceAll('-', '+').replaceAll('_', '/')
  const bytes = atob(base64.padEnd(Math.ceil(base64.length / 4) * 4, '='))
  return Uint8Array.from(bytes, (byte) => byte.charCodeAt(0))
}

export function decodeBase64Url(encoded: string): string {
  return new TextDecoder().decode(base64UrlBytes(encoded))
}
