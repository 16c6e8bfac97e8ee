import { TextReader, Uint8ArrayWriter, ZipWriter } from '@zip.js/zip.js/lib/zip-core-custom.js'

/** A real zip with the given files, by their names. */
export async function zipOf(files: Record<string, string>, options: { level?: number } = {}): Promise<Uint8Array<ArrayBuffer>> {
  const writer = new ZipWriter(new Uint8ArrayWriter(), { useWebWorkers: false, ...options })
  for (const [name, text] of Object.entries(files)) await writer.add(name, new TextReader(text))
  return writer.close()
}

/** Returns a URL from which the bytes can be downloaded. */
export const addressOf = (...bytes: BlobPart[]) => URL.createObjectURL(new Blob(bytes))
