/** An XML declaration with its encoding. */
const DECLARATION = /^<\?xml[^>]*\sencoding\s*=\s*["']([\w-]+)["']/

/** Decodes an XML or JSON file in the encoding that it declares, or else as UTF-8. */
export function documentText(bytes: Uint8Array): string {
  const [first, second] = bytes
  if (first === 0xff && second === 0xfe) return new TextDecoder('utf-16le').decode(bytes)
  if (first === 0xfe && second === 0xff) return new TextDecoder('utf-16be').decode(bytes)
  const utf8 = new TextDecoder()
  const encoding = DECLARATION.exec(utf8.decode(bytes.subarray(0, 200)))?.[1] ?? ''
  // .NET declares UTF-16 for every text that it built in memory, and then writes it as UTF-8.
  return /^(windows|iso|latin|cp)/i.test(encoding) ? decoderFor(encoding).decode(bytes) : utf8.decode(bytes)
}

function decoderFor(encoding: string): TextDecoder {
  try {
    return new TextDecoder(encoding)
  } catch {
    return new TextDecoder()
  }
}
