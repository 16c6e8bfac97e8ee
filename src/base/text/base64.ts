export const toBase64 = (bytes: Iterable<number>) => btoa(Array.from(bytes, byte => String.fromCharCode(byte)).join(''))

export const fromBase64 = (base64: string) => Uint8Array.from(atob(base64), character => character.charCodeAt(0))

/** The Base64 form of a text's UTF-8 bytes. */
export const textToBase64 = (text: string) => toBase64(new TextEncoder().encode(text))

/** Returns nothing when the input is not Base64 of UTF-8 bytes. */
export function textFromBase64(base64: string): string | undefined {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(fromBase64(base64))
  } catch {
    return undefined
  }
}
